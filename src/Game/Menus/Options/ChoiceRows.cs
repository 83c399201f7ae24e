using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Rows of which exactly one has a check mark.</summary>
sealed class ChoiceRows<T> where T : struct, Enum
{
    readonly Dictionary<T, SceneObject> marks = [];

    /// <summary>Adds a row for a choice. What <paramref name="decorate"/> adds to it stands between its name and its mark.</summary>
    public ListRow Add(SceneObject rows, T choice, string key, Action clicked, Action<SceneObject>? decorate = null)
    {
        const float markSize = 24;
        var row = rows.AddRow(key, clicked);
        row.Object.Find("chevron-right")!.DestroyNow();
        decorate?.Invoke(row.Object);
        var place = row.Object.AddChild("Mark");
        place.Add(new SizeHint { MinWidth = markSize + 12, MinHeight = markSize });
        marks[choice] = place.AddIcon("check", markSize, CommonThemeColor.MainColor).Object;
        marks[choice].Add(new LocalizedRectTransform());
        return row;
    }

    public SceneObject GetMark(T choice) => marks[choice];

    public void Mark(T chosen)
    {
        foreach (var (choice, mark) in marks)
            mark.Active = choice.Equals(chosen);
    }
}
