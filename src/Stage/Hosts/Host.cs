using System.Numerics;

namespace Corvane.Stages;

/// <summary>Runs a stage: in a real window, or headless.</summary>
public abstract class Host
{
    /// <summary>The size of the drawing surface.</summary>
    public abstract Vector2 PixelSize { get; }

    /// <summary>Pixels for one point of the system's own measure.</summary>
    public abstract float Density { get; }

    /// <summary>The part of the surface, in pixels, that no notch or system bar covers; up is positive.</summary>
    public virtual Box SafeArea => new(Vector2.Zero, PixelSize);

    public abstract bool FullScreen { get; set; }

    /// <summary>Whether the display stays on though nobody touches anything.</summary>
    public abstract bool KeepsDisplayOn { get; set; }

    /// <summary>The text that was copied last, here or in another program.</summary>
    public abstract string Clipboard { get; set; }

    /// <summary>The machine and the player's system.</summary>
    public abstract Device Device { get; }

    /// <summary>The folder of the files that come with the program; nothing is written there.</summary>
    public string AssetsFolder { get; init; } = ShippedFolder;

    /// <summary>The <see cref="AssetsFolder"/> of the stage that runs on this thread; elsewhere the one beside the program.</summary>
    public static string AssetsHere => Stage.Running?.Host.AssetsFolder ?? ShippedFolder;

    /// <summary>Whether the first picture is out: slow work before it keeps the player looking at an empty window.</summary>
    public virtual bool HasShownPicture => true;

    /// <summary>Why the program had to end, or null.</summary>
    public string? Failure { get; private set; }

    /// <summary>The player's own folder, where the program keeps its files.</summary>
    public abstract string UserFolder { get; }

    /// <summary>Whether the player's files must survive a power cut. Waiting for the disk then takes too long for a frame.</summary>
    public virtual bool FlushesToDisk => false;

    /// <summary>The date and time.</summary>
    public abstract DateTimeOffset Now { get; }

    /// <summary>The messages that the system is to show later.</summary>
    public Reminders Reminders { get; } = new();

    /// <summary>Raised when the running program is opened with a link, which is then in the <see cref="Device"/>'s options, as at a start.</summary>
    public event Action? LinkOpened;

    /// <summary>Opens a link in the running program, as a second start does; "" is none.</summary>
    public void OpenLink(string link)
    {
        if (link.Length == 0) return;
        Device.Options = Device.Options with { Link = link };
        LinkOpened?.Invoke();
    }

    /// <summary>Sends the window to the background.</summary>
    public abstract void Minimise();

    /// <summary>
    /// Asked before the window closes, by the player or by a signal; null lets it close. After false the program goes on,
    /// and calls <see cref="Close"/> when the player has agreed.
    /// </summary>
    public Func<bool>? MayClose { get; set; }

    /// <summary>Ends the program, as closing the window does.</summary>
    public abstract void Close();

    /// <summary>Ends the program with exit code 1 and a message. Only the first failure counts: later ones follow from it.</summary>
    public void Fail(string message)
    {
        Failure ??= message;
        Close();
    }

    /// <summary>Lets the player choose a file of the machine, beginning in the <see cref="UserFolder"/>; null when there is no choice.</summary>
    /// <exception cref="IOException">The system has no dialog for it.</exception>
    public abstract Task<string?> ChooseFile(string title, string confirmText);

    /// <summary>Opens a web or mail address outside the program. Other schemes are refused, since they could start any program.</summary>
    public bool Open(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "https" or "http" or "mailto" && Show(uri);

    /// <summary>Whether the program ends now that it was told to; after a failure it always does.</summary>
    internal bool Closes => Failure != null || MayClose?.Invoke() != false;

    /// <summary>The same for pictures and sounds, which all stages share.</summary>
    internal static string ShippedFolder { get; } = Path.Combine(AppContext.BaseDirectory, "assets");

    /// <summary>The sound device; null is silence.</summary>
    internal virtual Speaker? Speaker => null;

    /// <summary>Hands an address to the system.</summary>
    internal abstract bool Show(Uri address);

    /// <summary>Has the system show a reminder, and returns what takes it back.</summary>
    internal abstract Action Notify(Reminder reminder);

    /// <summary>Hands what has happened since the last frame to the stage.</summary>
    internal abstract void DeliverEvents();

    /// <summary>Whether frames are really painted, so that it pays to prepare pictures.</summary>
    public virtual bool PaintsFrames => true;

    /// <summary>Draws the stage, if it looks different and somebody sees it.</summary>
    internal abstract void Draw();

    /// <summary>Wakes the frame loop; any thread may call it.</summary>
    internal virtual void Wake() { }

    /// <summary>Receives a log entry.</summary>
    internal abstract void Written(LogEntry entry);
}
