using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>One entry of a tab's list. Its object exists only while it is in view, and comes from the pool of its kind.</summary>
abstract record AwardsRow(float Height)
{
    /// <summary>The list's pools.</summary>
    protected enum Kind
    {
        Space,
        Line,
        Header,
        Awards,
    }

    /// <summary>Takes an object from the list and fills it.</summary>
    public abstract SceneObject Show(CellList list);
}

sealed record SpaceRow(float Height) : AwardsRow(Height)
{
    public override SceneObject Show(CellList list) => list.Take((int)Kind.Space, content => content.AddChild("Space"));
}

sealed record LineRow(float Margin) : AwardsRow(1)
{
    public override SceneObject Show(CellList list)
    {
        var row = list.Take((int)Kind.Line, content => content.AddChild("Divider", o =>
            o.AddChild("Line").Add(new Panel { TakesClicks = false }).Themed(AwardsThemeColorsKey.standard_separator_line)));
        row.Children[0].Fill(left: Margin);
        return row;
    }
}

sealed record HeaderRow(string Text, float Margin) : AwardsRow(40)
{
    public override SceneObject Show(CellList list)
    {
        var row = list.Take((int)Kind.Header, content => content.AddText(null, ProjectFontStyle.Title3Bold).Object);
        var caption = row.Get<Caption>()!;
        caption.Text = Text;
        caption.Margins = new(Margin, 0, Margin, 0);
        return row;
    }
}

/// <summary>Awards side by side in cells of one width, beginning a margin away from the edge.</summary>
sealed record CellsRow(AwardLook[] Looks, AwardsManager Awards, float Margin, float CellWidth, float Height) : AwardsRow(Height)
{
    public override SceneObject Show(CellList list)
    {
        var row = list.Take((int)Kind.Awards, content => content.AddChild("Row", o => AwardsRowView.Build(o, Awards)));
        row.Get<AwardsRowView>()!.SetData(Looks, Margin, CellWidth);
        return row;
    }
}
