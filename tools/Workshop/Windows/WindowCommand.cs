using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Workshop.Windows;

/// <summary>Opens a plain window that logs its events, for trying out a system by hand or from a test.</summary>
public static class WindowCommand
{
    public const string Title = "Window check";

    /// <summary>Started with this link, the program refuses to close.</summary>
    public const string StayOpen = "window://stay-open";

    public static int Run(string[] arguments) => WindowHost.Run(Title, StartOptions.Parse(arguments), stage =>
    {
        new SceneObject("Camera").Add(new Camera { Background = "#1C7A63" });
        new SceneObject("Sheet") { Size = new(4, 4) }.Add(new Sheet());
    });

    /// <summary>A red square in the middle of the window, which sounds when it is clicked. Escape minimises the window, and a reminder is shown until it returns.</summary>
    sealed class Sheet : Graphic, IClickable
    {
        SoundSource sound = null!;
        int clicks;

        protected override void OnCreated()
        {
            sound = Object.Add(new SoundSource { Clip = Clip.Load("sounds/ButtonClick") });
            Stage.Host.LinkOpened += () => Say($"opened {Stage.Device.Options.Link}");
            Stage.Host.MayClose = () => Stage.Device.Options.Link != StayOpen;
            Say($"week begins on {Stage.Device.FirstWeekday}");
        }

        protected override void OnUpdate()
        {
            if (Stage.Input.WentDown(Key.Escape)) Stage.Host.Minimise();
        }

        protected override void Draw(Painter painter)
        {
            painter.Paint.Color = SKColors.Red;
            painter.Canvas.DrawRect(0, 0, painter.Size.X, painter.Size.Y, painter.Paint);
            Say($"drawn {Stage.Screen.Size.X}x{Stage.Screen.Size.Y}");
        }

        public void Clicked(Pointer pointer)
        {
            sound.Play();
            Stage.Preferences.SetNumber("clicks", ++clicks);
            Say($"clicked {pointer.Position.X},{pointer.Position.Y}");
        }

        protected override void OnFocusChanged(bool focused)
        {
            Stage.Host.KeepsDisplayOn = focused;
            Say(focused ? "focus" : "no focus");
        }

        protected override void OnPauseChanged(bool paused)
        {
            if (paused) Stage.Host.Reminders.Schedule(new(1, Stage.Time.Now, Title, "The window is minimised."));
            else Stage.Host.Reminders.CancelAll();
            Say(paused ? "paused" : "back");
        }

        protected override void OnQuit()
        {
            // As in a game, where something is still posted while the program ends.
            Stage.Post(() => { });
            Stage.Preferences.SetText("end", "closed");
            Say("quit");
        }

        static void Say(string text) => Console.WriteLine(text);
    }
}
