using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;

namespace Corvane.Game.Screen;

/// <summary>Helps the player on: it shows moves when asked for a hint, and names the rule that a refused move has broken.</summary>
public sealed class MoveAdvice
{
    readonly HintMessage message;
    readonly GameController table;
    readonly CoreGameController controller = ProjectContext.Require<CoreGameController>();
    readonly VisualHintController hints = ProjectContext.Require<VisualHintController>();

    public MoveAdvice(HintMessage message, GameController table)
    {
        (this.message, this.table) = (message, table);
        hints.HintChanged += (index, count) => message.Write(CorvaneLocalKeys.HintMove, index + 1, count);
        hints.HintAnimationsFinished += message.Hide;
        table.MissTap += Clear;
        table.CardsMover.MoveFinished += StopHint;
        table.CardsMover.MoveFailed += OnMoveFailed;
    }

    /// <summary>Shows what can be done now; false when there is nothing.</summary>
    public bool ShowHint()
    {
        StopHint();
        var hint = ProjectContext.Require<IHintProvider>().GetHint();
        var hasMoves = hint.HintType != HintType.NoMoves;
        ProjectContext.Require<EventManagerCorvane>().SendHintUse("hint", hasMoves ? 1 : 0);
        if (!hasMoves) return false;
        Show(hint);
        ProjectContext.Require<AudioManager>().PlaySound(SoundType.Hint);
        controller.ApplyHintPoints();
        controller.Game.Stats.UsedHintsCount++;
        return true;
    }

    /// <summary>Shows the text of a key for a while.</summary>
    public void Say(string key)
    {
        message.IsAutoHide = true;
        message.Write(key);
        message.Show();
    }

    /// <summary>Takes back the cards that show a hint; what was said may still be read.</summary>
    public void StopHint() => hints.Stop();

    /// <summary>Takes back a hint and whatever was said.</summary>
    public void Clear()
    {
        StopHint();
        message.Hide();
    }

    void Show(HintModel hint)
    {
        switch (hint.HintType)
        {
            case HintType.OpenCard or HintType.TurnWaste:
                var stock = controller.Game.ColumnProvider.GetColumns(ColumnType.Waste)[0];
                if (stock.TopCard is { } card)
                    table.GetCardView(card).OnMoveFailed();
                Say(CorvaneLocalKeys.HintDealCards);
                return;
            case HintType.PutFreeCardOnJoker:
                Say(CorvaneLocalKeys.HintPutFreeCardOnJoker);
                return;
            case HintType.EmptyColumn:
                Say(CorvaneLocalKeys.HintMoveCardToEmptyColumn);
                break;
            default:
                message.IsAutoHide = false;
                message.Write(CorvaneLocalKeys.HintMove, 1, hint.Hints.Count);
                message.Show();
                break;
        }
        hints.ShowOrStopHint(hint, showSpecialHint: false);
    }

    void OnMoveFailed(Move? move, ColumnView? target)
    {
        if (BrokenRule.Find(move, target?.Column) is { } key)
            Say(key);
    }
}
