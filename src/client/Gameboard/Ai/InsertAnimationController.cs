using Moxa.Engine;
using Moxa.Engine.Animation;
using Util;

namespace Game.Gameboard.Ai;

/// <summary>Now and then plays a variation within a looping animation: a yawn, a look around.</summary>
public struct InsertAnimationController(Animator animator, int countVariant, float maxWaitForInsert)
{
    private const string InsertAnimationTrigger = "InsertAnimation";
    private const string InsertAnimationVariant = "InsertAnimationVariant";

    private float _insertAnimationTimer = Wait(maxWaitForInsert);

    public void Update(float deltaTime)
    {
        if (_insertAnimationTimer <= 0) return;
        _insertAnimationTimer -= deltaTime;
        if (_insertAnimationTimer > 0) return;
        animator.Set(InsertAnimationVariant, Luck.Dice.Next(countVariant));
        animator.Trigger(InsertAnimationTrigger);
        _insertAnimationTimer = Wait(maxWaitForInsert);
    }

    private static float Wait(float shortest) => shortest * Luck.Between(1, 1.2f);
}

/// <summary>Runs an <see cref="InsertAnimationController"/> for cats that no <see cref="AiCore"/> controls.</summary>
public sealed class InsertAnimationControllerAdapter : Component
{
    private InsertAnimationController _insertAnimationController;

    protected override void OnCreated() => _insertAnimationController = new(Object.Get<Animator>()!, 3, 10);
    protected override void OnFrame(float seconds) => _insertAnimationController.Update(seconds);
}
