using System.Globalization;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>A ring that fills clockwise, with a text in its middle.</summary>
public sealed class RoundedProgressBar : Component
{
    const float SidesPerThickness = 11.33333f;

    public required Ring Back { get; init; }
    public required Ring Progress { get; init; }
    public required Caption Value { get; init; }
    public required SizeHint Layout { get; init; }

    /// <summary>Whether <see cref="UpdateSize"/> also scales the text.</summary>
    public bool IsFontSizeAdjusting { get; set; }

    /// <summary>The size of the text as a share of the ring's width.</summary>
    public float FontSizeScale { get; set; } = 0.3f;

    /// <summary>Makes the ring as wide and as high as the minimum width of its <see cref="Layout"/>.</summary>
    public void UpdateSize()
    {
        var side = Layout.MinWidth;
        Layout.MinHeight = Layout.PreferredWidth = Layout.PreferredHeight = side;
        Object.Size = new(side);
        Back.Thickness = Progress.Thickness = side / SidesPerThickness;
        Value.Object.Fill(side / 6, 0, side / 6);
        if (IsFontSizeAdjusting) Value.Size = side * FontSizeScale;
    }

    /// <summary>Shows a share from 0 to 1, in the ring and as a percentage.</summary>
    public void SetProgress(float progress)
    {
        SetProgressValue(progress);
        SetTextValue(((int)(progress * 100)).ToString(CultureInfo.InvariantCulture) + "%");
    }

    /// <summary>Fills only the ring.</summary>
    public void SetProgressValue(float progress) => Progress.Amount = progress;

    /// <summary>Writes only the text.</summary>
    public void SetTextValue(string text) => Value.Text = text;
}

/// <summary>Counts seconds on a ring, which is full when they are over. It goes on where it was when it comes back into view.</summary>
public sealed class ProgressBarAnimation : Component
{
    Motion? ticking, filling;
    int currentSeconds, totalSeconds;

    public required RoundedProgressBar Target { get; init; }

    /// <summary>Raised with each new second.</summary>
    public event Action<int>? OnCurrentSeconds;

    public bool IsPlay { get; private set; }

    public void Play(int total, int start)
    {
        (totalSeconds, currentSeconds) = (total, start);
        Target.SetProgressValue((float)start / total);
        Target.SetTextValue(start.ToString(CultureInfo.InvariantCulture));
        if (!IsPlay && Target.Object.IsActive) Restart();
    }

    public void Stop()
    {
        IsPlay = false;
        ticking?.Kill();
        filling?.Kill();
    }

    public void UpdateCurrentValue(int seconds)
    {
        currentSeconds = seconds;
        Fill();
    }

    /// <summary>Makes the time longer, never shorter.</summary>
    public void UpdateMaximumValue(int total)
    {
        if (total <= totalSeconds) return;
        totalSeconds = total;
        Fill();
    }

    protected override void OnEnabled()
    {
        if (IsPlay) Restart();
    }

    protected override void OnDisabled()
    {
        ticking?.Kill();
        filling?.Kill();
    }

    void Restart()
    {
        IsPlay = true;
        ticking?.Kill();
        // Tick ends it. What repeats for ever would stand still while nobody is there.
        ticking = new Sequence().Pause(1).Call(Tick).Repeat(int.MaxValue).RealTime().On(this);
        Fill();
    }

    void Tick()
    {
        currentSeconds++;
        OnCurrentSeconds?.Invoke(currentSeconds);
        Target.SetTextValue(currentSeconds.ToString(CultureInfo.InvariantCulture));
        if (currentSeconds < totalSeconds) return;
        Stop();
        Target.SetProgressValue(1);
    }

    /// <summary>Lets the ring fill in the time that is left.</summary>
    void Fill()
    {
        filling?.Kill();
        filling = Moves.Count((float)currentSeconds / totalSeconds, 1, totalSeconds - currentSeconds, Target.SetProgressValue)
            .Ease(Ease.Linear).RealTime().On(this);
    }
}
