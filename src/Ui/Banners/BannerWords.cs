using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Places what banners say, so that their titles and buttons stand level where banners are side by side.</summary>
public static class BannerWords
{
    /// <summary>Adds the column for a title, a line below it and, after a flexible space, a button.</summary>
    /// <param name="banner">The whole banner.</param>
    /// <param name="pictureRoom">The width that stays free beside the words.</param>
    public static SceneObject AddBannerWords(this SceneObject banner, float pictureRoom)
    {
        var words = banner.AddChild("Words").Fill(22, 18, pictureRoom, 20);
        words.Add(new Column { Spacing = 4 });
        return words;
    }

    /// <summary>Adds a white pill, in which a text gets the whole height.</summary>
    /// <param name="words">A column.</param>
    /// <param name="name">The pill's name.</param>
    /// <param name="sides">The room to the left and right of what it holds.</param>
    public static Panel AddBannerPill(this SceneObject words, string name, float sides = 0)
    {
        const float height = 36;
        var pill = words.AddChild(name);
        pill.Add(new Row { StretchesHeight = true, Spacing = 6, Padding = new(sides, 0, sides, 0) });
        pill.Add(new SizeHint { MinHeight = height, FlexibleHeight = 0 });
        return pill.Add(new Panel(Color.White, height / 2));
    }
}
