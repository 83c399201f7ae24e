/*
 * Builds the middle of the reward popup's sheet in one of two forms, which RewardedPopupVc.Build
 * picks by the reason for opening. Without an ad it is an icon on a disc; for an offer it is the
 * offer's picture on a disc, or its description when no picture is set. Both discs come from the
 * same helper, which sizes them from the height of their row.
 */
using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Platform.RewardedThemeColorsKey;

namespace Corvane.Platform;

/// <summary>What the reward popup shows between its title and its buttons.</summary>
static class RewardedPopupContent
{
    const float NoAdsHeight = 134, SpriteHeight = 189, Padding = 12;

    public static void AddNoAds(SceneObject sheet) => AddDisc(sheet, NoAdsHeight, rw_icon_noad_base).AddIcon("video-off", 56, rw_icon_noad_content);

    public static void AddOffer(SceneObject sheet, RewardedItem offer)
    {
        if (offer.Sprite.Length == 0)
        {
            sheet.AddNote(offer.DescriptionLocalizationKey).Themed(rw_description);
            return;
        }

        var disc = AddDisc(sheet, SpriteHeight, rw_gift_circle_bg);
        var picture = disc.AddChild("Gift");
        picture.Size = disc.Size * 0.62f;
        picture.Add(new Image(offer.Sprite) { TakesClicks = false, KeepAspect = true });
        if (offer.WithCounter) AddCounter(disc, offer.CountRewards);
    }

    static SceneObject AddDisc(SceneObject sheet, float height, ThemeKey color)
    {
        var room = sheet.AddChild("Picture");
        room.Add(new SizeHint { MinHeight = height });
        var disc = room.AddChild("Disc");
        // The row's height includes the padding above and below: 189 - 2 * 12 leaves a disc of 165
        // for an offer, 134 - 24 one of 110 for the icon.
        disc.Size = new(height - 2 * Padding);
        disc.Add(new Panel(Color.White, height) { TakesClicks = false }).Themed(color);
        return disc;
    }

    static void AddCounter(SceneObject disc, int count)
    {
        var counter = disc.AddChild("Counter");
        counter.Size = new(64, 40);
        counter.Position = disc.Size * new Vector2(0.34f, -0.34f);
        var pill = counter.Add(new Panel(Color.White, 20) { BorderWidth = 3, TakesClicks = false }).Themed(rw_main);
        counter.Add(new ThemedColorCommon(rw_gift_counter_outline) { Paint = color => pill.Border = color });
        var text = counter.AddText(null, ProjectFontStyle.HeadlineBold, rw_callout).Centred();
        text.Says(nameof(RewardedLocalizationKeys.rewarded_rewards_count_mask), count).Object.Fill();
    }
}
