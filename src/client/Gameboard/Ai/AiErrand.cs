namespace Game.Gameboard.Ai;

/// <summary>Something that a cat is sent to do. The cat shows no bubble until the errand is done.</summary>
public abstract class AiErrand : AiActionsQueue
{
    public override AiAction Setup(AiCore core)
    {
        base.Setup(core);
        core.Cat.HideIndicator(this);
        return this;
    }

    protected override void HandleFinish()
    {
        base.HandleFinish();
        Core.Cat.ShowIndicator(this);
    }

    protected override void HandleDrop()
    {
        base.HandleDrop();
        Core.Cat.ShowIndicator(this);
    }
}
