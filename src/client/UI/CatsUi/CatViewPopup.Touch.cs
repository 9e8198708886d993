/*
 * Sorts pointer events by View. During a summon a press is a knock and all else is ignored;
 * otherwise a release strokes the cat and a drag turns it. PointerDown clears _wasDrag and Drag
 * sets it, so that the release after a drag isn't taken for a stroke. When a drag ends, a tween
 * turns the cat back, and a new drag can catch it on the way.
 */
using System.Numerics;
using Game.Sound;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Util;

namespace Game.UI.CatsUi;

/// <summary>Handles clicks and drags, with which the player knocks on the box, strokes the cat and turns it round.</summary>
public sealed partial class CatViewPopup : IPointerDown, IPointerUp, IDrag, IEndDrag
{
    private const int CatReactionJumpIndex = 4;
    private const float ReturnTime = 1;

    private static readonly int[] _catReactionHeadIndex = [0, 1], _catReactionBodyIndex = [2, 3];

    /// <summary>Hearts that rise from where the cat is stroked.</summary>
    [SceneField] private Particles _strokeFx = null!;

    private bool _wasDrag;
    private Tween? _returnRotation;

    /// <summary>How far the player has turned the cat, in degrees. Can be more than a whole turn.</summary>
    private float _turn;

    [SceneField] public RectTransform HeadReactionArea { get; private set; } = null!;
    [SceneField] public RectTransform BodyReactionArea { get; private set; } = null!;

    void IPointerDown.PointerDown(PointerEvent e)
    {
        _wasDrag = false;
        if (View == ViewState.Summon) TapBox(e.Position);
    }

    void IPointerUp.PointerUp(PointerEvent e)
    {
        if (View == ViewState.Summon || _wasDrag) return;
        // The head is tested first and wins where the areas overlap. It gives reaction 0 or 1, the
        // body 2 or 3.
        var reactions = Touches(HeadReactionArea) ? _catReactionHeadIndex : Touches(BodyReactionArea) ? _catReactionBodyIndex : null;
        if (reactions is null) return;
        Play(SoundGeneralHolder.Instance?.CatMeow);
        Play(SoundGeneralHolder.Instance?.CatPurr);
        React(reactions[Luck.Dice.Next(reactions.Length)]);
        PlayAt(_strokeFx, e.Position);

        bool Touches(RectTransform area) => area.Rect.Contains(LocalPointInRect(area, e.Position));
    }

    void IDrag.Drag(PointerEvent e)
    {
        if (View == ViewState.Summon) return;
        // While the cat is still turning back, a new drag goes on from its present angle.
        // Otherwise it starts from zero, because ShowModel can stop the return half-way and leave
        // an old angle here.
        if (!_wasDrag && _returnRotation is not { IsRunning: true }) _turn = 0;
        _wasDrag = true;
        _returnRotation?.Kill();
        // From 350, a move of -20 gives 370 and not 10, so the return unwinds all 370 degrees.
        Turn(_turn - e.Moved.X);
    }

    void IEndDrag.EndDrag(PointerEvent e)
    {
        if (View == ViewState.Summon) return;
        _returnRotation?.Kill();
        _returnRotation = World.Tweens.To(() => _turn, Turn, 0, ReturnTime).On(this);
    }

    private void Turn(float degrees)
    {
        _turn = degrees;
        _catView.Anchor?.LocalEuler = _catView.ModelRotation + Vector3.UnitY * degrees;
    }

    private void React(int reaction)
    {
        _catView.Animator?.Set("ReactionAnimationType", reaction);
        _catView.Animator?.Trigger("ReactionAnimation");
    }

    private void PlayAt(Particles effect, Vector2 pixel)
    {
        effect.Transform.Position = World.Canvases.FromPixels(pixel);
        effect.Play();
    }
}
