using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DailyChallenges;

/// <summary>The record of a <see cref="DailyChallengeScrollRow"/>: one object for each of its elements.</summary>
public abstract record DailyChallengeAbstractRowData(object[] Data) : ICellData
{
    public abstract float GetCellSize();

    public abstract int GetTemplateId();
}

/// <summary>One element of a <see cref="DailyChallengeScrollRow"/>.</summary>
public abstract class DailyChallengeAbstractScrollRowElement : Component
{
    public abstract void SetData(object data);
}

/// <summary>A cell of a list that shows square elements side by side, and keeps them for its next record.</summary>
public sealed class DailyChallengeScrollRow(
    Func<SceneObject, DailyChallengeAbstractScrollRowElement> template,
    DeviceSpecificValue<float> itemSize,
    DeviceSpecificValue<LayoutGroupSettings> layoutGroupSettings) : DailyChallengeAbstractScrollElement
{
    readonly List<DailyChallengeAbstractScrollRowElement> elements = [];
    readonly Row row = new() { SetsWidth = false, SetsHeight = false };

    public override void SetData(object data)
    {
        WillRecycle();
        if (data is not DailyChallengeAbstractRowData record) return;
        layoutGroupSettings.Value.Apply(row);
        while (elements.Count < record.Data.Length) Object.AddChild("Element", made => elements.Add(template(made)));
        foreach (var (element, item) in elements.Zip(record.Data))
        {
            element.SetData(item);
            element.Object.Size = new(itemSize.Value);
            element.Object.Active = true;
        }
    }

    public override void WillRecycle()
    {
        foreach (var element in elements) element.Object.Active = false;
    }

    protected override void OnCreated() => Object.Add(row);
}
