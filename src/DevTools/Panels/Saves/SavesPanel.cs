/*
 * Adds the buttons that write the current deal to a file and that bring such a file back into
 * play. Each click hides the last message, calls SaveUnloader, and turns the file and data errors
 * it expects into text below the button. Build gets its dump button from AddDumpButton, which can
 * also serve a column of its own.
 */
using Corvane.Game.Session;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The ways to dump the current deal and to load another one.</summary>
static class SavesPanel
{
    public static void Build(SceneObject column, SaveUnloader saves, Action openHintSaves)
    {
        AddDumpButton(column, saves);
        var load = column.AddToolButton("Load a dump…");
        var message = SelfHidingMessage.AddTo(column);
        load.Clicked += async () =>
        {
            message.Hide();
            // The handler waits while the developer chooses a file, so the button stays off until
            // then and a second click can't start another load.
            load.Usable = false;
            try
            {
                // Play runs only after the dump was stored under the new key; a cancelled choice
                // returns without it.
                await saves.LoadRandomSave(GameSaveKeyProvider.GetRandomSaveKey(), saves.Play);
            }
            catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException)
            {
                message.ShowError(error.Message);
            }
            finally
            {
                // The panel may be closed, and the button destroyed with it, during the wait.
                load.Alive()?.Usable = true;
            }
        };
        column.AddToolButton("Hint saves", openHintSaves);
        column.AddRemark("A loaded deal takes the place of the run's. A loaded dump is deleted.");
    }

    /// <summary>Adds the button that dumps the current deal, and below it the line that says where to.</summary>
    public static void AddDumpButton(SceneObject column, SaveUnloader saves)
    {
        var dump = column.AddToolButton("Dump the save");
        var message = SelfHidingMessage.AddTo(column);
        dump.Clicked += () =>
        {
            message.Hide();
            try
            {
                if (saves.Unload() is { } file) message.Show($"Written to {file}");
                else message.ShowError("No deal in play has a save.");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                message.ShowError($"The dump can't be written. {error.Message}");
            }
        };
    }
}
