/*
 * Captures the stage and writes it as JPEG files into a folder for each set. PrepareFullScreenSet
 * names the set, OnStartLocale then sets the language and restarts the count, and OnScreenChanged
 * builds its path from both, so they are called in that order. A subclass moves the output by
 * overriding PathToSave.
 */
using System.Globalization;
using Corvane.Core;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.DevTools;

/// <summary>Writes sets of screenshots below the working folder.</summary>
public class MenuIteratorMock(Stage stage) : IMenuIteratorProvider
{
    const int JpegQuality = 92;

    int overallScreens;
    string screencastName = "", currLocale = "";
    bool saveScreens = true, groupByLocale;

    /// <summary>The file that was written last, or null.</summary>
    public string? LastFile { get; private set; }

    protected Stage Stage => stage;

    public void SetSaveScreens(bool on) => saveScreens = on;

    /// <summary>With true a set has a folder for each language, and else one for each screen.</summary>
    public void SetGroupByLocale(bool on) => groupByLocale = on;

    public virtual string PathToSave() => ".";

    /// <summary>
    /// The name goes down to the minute, so sets begun within the same minute share a folder.
    /// </summary>
    public void PrepareFullScreenSet() =>
        screencastName = string.Create(CultureInfo.InvariantCulture, $"Screen Cast {stage.Time.Now:dd-MM-yyyy HH-mm}");

    public void OnStartLocale(string locale)
    {
        overallScreens = 0;
        currLocale = locale;
        if (saveScreens) Directory.CreateDirectory(Path.Combine(PathToSave(), screencastName));
        stage.Log.Info($"Path: \n'{screencastName}'");
    }

    public void OnScreenChanged(string screenName)
    {
        // Counted before the check, so that the total in OnFinished is right with saving off too.
        overallScreens++;
        if (!saveScreens) return;

        var name = string.Concat(screenName.Select(letter => DataFolder.IsAllowedInName(letter) ? letter : '_'));
        var set = new DataFolder(Path.Combine(PathToSave(), screencastName));
        // Screen "trophy_room" in "en" gives "trophy_room/trophy_room en.jpg", or
        // "en/trophy_room.jpg" when grouped by language. A second capture of the same screen and
        // language in a set replaces the first.
        var file = set.GetPath(groupByLocale ? $"{currLocale}/{name}.jpg" : $"{name}/{name} {currLocale}.jpg");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var image = stage.Screen.Capture();
        using var data = image.Encode(SKEncodedImageFormat.Jpeg, JpegQuality);
        File.WriteAllBytes(file, data.AsSpan());
        LastFile = file;
    }

    public virtual void OnFinished() =>
        stage.Log.Info($"All screens was captured: {screencastName} ({overallScreens}) {(saveScreens ? "" : " (But not saved)")}");

    public bool ShouldAutoStart() => false;
}
