/*
 * Turns what happens on the table into a sound and, for moves and failed moves, a vibration as
 * well, handing each straight to the audio manager and the haptics controller without keeping any
 * state.
 */
using Corvane.Game.Engine;
using Corvane.Game.Shell;

namespace Corvane.Game.Table;

/// <summary>Plays the sounds and vibrations of the cards.</summary>
sealed class TableSounds(AudioManager audio, HapticsController haptics) : ITableFeedback
{
    public void OnMove(Move move)
    {
        audio.PlaySound(move.MoveType switch
        {
            MoveType.TurnBack => SoundType.Flip,
            MoveType.Distribute => SoundType.SpiderDealFromWaste,
            MoveType.AutoMove => SoundType.SpiderMoveToFoundation,
            _ => SoundType.Cards,
        });
        // Vibration follows the target column while the sound follows the move type; a move
        // without a target plays its sound but doesn't vibrate.
        if (move.Target?.ColumnType == ColumnType.Foundation) haptics.OnMoveToFoundation();
        else if (move.Target?.ColumnType == ColumnType.Tableau) haptics.OnMoveToTableau();
    }

    public void OnMoveFailed()
    {
        audio.PlaySound(SoundType.Fail);
        haptics.OnMoveFailed();
    }

    public void OnDeal() => audio.PlaySound(SoundType.SpiderStart);

    public void OnJoker() => audio.PlaySound(SoundType.Cards);

    public void OnUndo() => audio.PlaySound(SoundType.Undo);

    public void OnWin() => audio.PlaySound(SoundType.SpiderWin);
}
