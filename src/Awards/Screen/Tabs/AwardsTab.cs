using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>One page of the cabinet: a list of rows, of which only those in view exist. It is filled when it is first shown, and laid out again when its width changes.</summary>
public abstract class AwardsTab : Component, ICellSource
{
    /// <summary>Rows this far outside the view exist already, so that their pictures are ready.</summary>
    const float RowMargin = 100;

    const float ScrolledFrom = 8;

    List<AwardsRow> rows = [];
    float laidOutWidth;
    bool isPrepared;

    public required AwardsManager Awards { get; init; }

    public required CellList List { get; init; }

    /// <summary>The line under the selector, seen once the list is scrolled.</summary>
    public required SceneObject Line { get; init; }

    /// <summary>A hidden title, by which rows are measured before they exist.</summary>
    public required Caption Ruler { get; init; }

    public bool IsShowed { get; private set; }

    int ICellSource.CellCount => rows.Count;

    public static AwardsTab Build(SceneObject page, AwardsTabType type, AwardsManager awards)
    {
        var view = page.AddChild("List").Fill();
        view.Add(new ScrollView { WheelStep = 96 });
        var list = view.Add(new CellList { Margin = RowMargin });
        var line = page.AddChild("Line").Fill();
        // A unit below the edge, where the mask of the strip cannot round it away.
        line.Inset(Edge.Top, 1, 1);
        line.Add(new Panel { TakesClicks = false }).Themed(AwardsThemeColorsKey.standard_separator_line);
        line.Active = false;
        var ruler = AwardCell.AddTitle(page);
        ruler.Object.Active = false;
        return page.Add<AwardsTab>(type switch
        {
            AwardsTabType.Challenges => new AwardsTabChallenges { Awards = awards, List = list, Line = line, Ruler = ruler },
            AwardsTabType.Events => new AwardsTabEvents { Awards = awards, List = list, Line = line, Ruler = ruler },
            _ => new AwardsTabAchievements { Awards = awards, List = list, Line = line, Ruler = ruler },
        });
    }

    /// <summary>Takes the tab's awards from the cabinet, the first time only.</summary>
    public void Prepare()
    {
        if (isPrepared) return;
        isPrepared = true;
        Setup();
    }

    /// <summary>Fills the tab, the first time only.</summary>
    public void OnShow()
    {
        if (IsShowed) return;
        IsShowed = true;
        Prepare();
        List.Source = this;
        List.Recycling += row => row.Get<AwardsRowView>()?.Deactivate();
        List.View.Scrolled += () => Line.Active = List.ScrollPosition > ScrolledFrom;
        LayOut(position: 0);
    }

    float ICellSource.GetCellSize(int index) => rows[index].Height;

    SceneObject ICellSource.GetCell(CellList list, int index) => rows[index].Show(list);

    /// <summary>Takes the tab's awards from the cabinet.</summary>
    protected abstract void Setup();

    /// <summary>Adds the tab's sections.</summary>
    private protected abstract void AddSections(AwardsRowsBuilder builder);

    protected override void OnResized()
    {
        if (!IsShowed || Object.Width == laidOutWidth) return;
        LayOut(List.ScrollLength > 0 ? Math.Clamp(List.ScrollPosition / List.ScrollLength, 0, 1) : 0);
    }

    void LayOut(float position)
    {
        laidOutWidth = Object.Width;
        var builder = new AwardsRowsBuilder(Awards, Object.Width, Ruler);
        AddSections(builder);
        rows = builder.Finish();
        List.Reload(position);
    }
}
