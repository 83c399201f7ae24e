using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>Fills a <see cref="CellList"/> with a cell for each record, made from the template that the record names.</summary>
public sealed class DailyChallengeScrollController : ICellSource
{
    readonly IReadOnlyDictionary<int, Action<SceneObject>> templates;
    IReadOnlyList<ICellData> records = [];

    /// <summary>Takes the templates by their ids; each adds a <see cref="DailyChallengeAbstractScrollElement"/> to its object.</summary>
    public DailyChallengeScrollController(CellList scroller, IReadOnlyDictionary<int, Action<SceneObject>> templates)
    {
        this.templates = templates;
        Scroller = scroller;
        scroller.Source = this;
        scroller.Recycling += cell => Element(cell).WillRecycle();
    }

    public CellList Scroller { get; }

    int ICellSource.CellCount => records.Count;

    /// <summary>Shows the records at a place from 0, the first, to 1; <paramref name="clearAll"/> also destroys the cells made so far.</summary>
    public void SetData(IReadOnlyList<ICellData> data, float scrollPosition, bool clearAll = false)
    {
        records = data;
        if (clearAll) Scroller.Clear();
        Scroller.Reload(scrollPosition);
    }

    /// <inheritdoc cref="CellList.Reserve"/>
    public void Reserve(int templateId, int count) => Scroller.Reserve(templateId, count, MakerOf(templateId));

    float ICellSource.GetCellSize(int index) => records[index].GetCellSize();

    SceneObject ICellSource.GetCell(CellList list, int index)
    {
        var id = records[index].GetTemplateId();
        var cell = list.Take(id, MakerOf(id));
        Element(cell).SetData(records[index]);
        return cell;
    }

    static DailyChallengeAbstractScrollElement Element(SceneObject cell) => cell.Get<DailyChallengeAbstractScrollElement>()!;

    Func<SceneObject, SceneObject> MakerOf(int templateId) => content => content.AddChild("Cell", templates[templateId]);
}
