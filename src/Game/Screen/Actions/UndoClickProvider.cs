/*
 * Keeps one boolean per deal in the data provider, under the save key plus a fixed suffix; all
 * access goes through GetKey, and a deal without an entry reads as false.
 */
using Corvane.Core;

namespace Corvane.Game.Screen;

/// <summary>Stores for each unfinished deal whether its undo button is armed.</summary>
public sealed class UndoClickProvider(IDataProvider dataProvider)
{
    public bool GetUndoCanBeClickedForKey(string saveKey) => dataProvider.GetValue(GetKey(saveKey), false);

    public void SetUndoCanBeClickedForKey(string saveKey, bool value) => dataProvider.SetValue(GetKey(saveKey), value);

    public void DeleteUndoCanBeClickedForKey(string saveKey) => dataProvider.Delete<bool>(GetKey(saveKey));

    static string GetKey(string saveKey) => saveKey + "_undo_can_be_clicked";
}
