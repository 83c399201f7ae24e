using Corvane.Core;

namespace Corvane.Game.Table;

/// <summary>Stores the chosen styles of card faces, card backs and table top.</summary>
public sealed class StyleProvider(IDataProvider dataProvider)
{
    const string FaceKey = "card_faces_style", BackKey = "card_back_style", BackgroundKey = "background_style";

    CardStyle cardStyle = Read(dataProvider, FaceKey, CardStyle.CardFace1);
    CardBackStyle cardBackStyle = Read(dataProvider, BackKey, CardBackStyle.CardBack17);
    BackgroundStyle backgroundStyle = Read(dataProvider, BackgroundKey, BackgroundStyle.Background1);
    bool isPreviewing;

    /// <summary>Raised after each choice.</summary>
    public event Action? Changed;

    public CardStyle CardStyle
    {
        get => cardStyle;
        set => Write(FaceKey, ref cardStyle, value);
    }

    public CardBackStyle CardBackStyle
    {
        get => cardBackStyle;
        set => Write(BackKey, ref cardBackStyle, value);
    }

    public BackgroundStyle BackgroundStyle
    {
        get => backgroundStyle;
        set => Write(BackgroundKey, ref backgroundStyle, value);
    }

    /// <summary>All table tops.</summary>
    public BackgroundStylesConfig Backgrounds => field ??= BackgroundStylesConfig.Load();

    /// <summary>The table top that is chosen.</summary>
    public BackgroundStyleModel Background => Backgrounds.Get(BackgroundStyle);

    /// <summary>From now on choices are shown but not stored, until <see cref="EndPreview"/>.</summary>
    public void BeginPreview() => isPreviewing = true;

    /// <summary>Stores the styles that are shown, or returns to the stored ones.</summary>
    public void EndPreview(bool keep)
    {
        if (!isPreviewing) return;
        var stored = new StyleProvider(dataProvider);
        if (keep)
        {
            stored.CardStyle = cardStyle;
            stored.CardBackStyle = cardBackStyle;
            stored.BackgroundStyle = backgroundStyle;
        }
        CardStyle = stored.CardStyle;
        CardBackStyle = stored.CardBackStyle;
        BackgroundStyle = stored.BackgroundStyle;
        isPreviewing = false;
    }

    /// <summary>A number that names no style, as a newer version may have stored, gives the first choice.</summary>
    static T Read<T>(IDataProvider dataProvider, string key, T first) where T : struct, Enum =>
        dataProvider.GetValue(key, Convert.ToInt32(first)) is var stored && Enum.IsDefined(typeof(T), stored) ? (T)(object)stored : first;

    void Write<T>(string key, ref T field, T style) where T : struct, Enum
    {
        if (style.Equals(field)) return;
        field = style;
        if (!isPreviewing) dataProvider.SetValue(key, Convert.ToInt32(style));
        Changed?.Invoke();
    }
}

/// <summary>Where the pictures of the styles are.</summary>
public static class StylePictures
{
    public static string GetPath(this CardStyle style) => $"pictures/faces/{(int)style / 10}";

    public static string GetPath(this CardBackStyle style) => $"pictures/backs/{(int)style / 10}";
}
