using Game.Gameboard.Cats;
using Moxa.Engine;
using Moxa.Engine.Space;

namespace Game.Gameboard.Ai;

/// <summary>Looks for other cats around a cat.</summary>
public static class AiActionExtension
{
    private static readonly Type[] _passive = [typeof(AiSleep), typeof(AiRest), typeof(AiSit)];
    private static readonly List<Collider> _around = [];
    private static readonly List<CatObject> _found = [];

    extension(CatObject fromCat)
    {
        /// <summary>Cats right beside this one that sit, rest or sleep.</summary>
        public IReadOnlyList<CatObject> SearchCloseCatsInPassive() =>
            fromCat.SearchCloseCatsOnProhibitedBehaviour(MathF.Max(fromCat.Collider.Size.X, fromCat.Collider.Size.Y), _passive);

        /// <summary>Other cats within the radius that are doing one of the given actions. The next search reuses the list.</summary>
        public IReadOnlyList<CatObject> SearchCloseCatsOnProhibitedBehaviour(float radius, params ReadOnlySpan<Type> prohibitedActionTypes)
        {
            _around.Clear();
            fromCat.World.Rays.Overlap(fromCat.Transform.Position, radius, _around, Layers.Mask("Interactive"));
            _found.Clear();
            foreach (var collider in _around)
                if (collider.Object.Get<CatObject>() is { AiCore.CurrentAction: { } action } cat
                    && cat != fromCat && prohibitedActionTypes.Contains(action.GetType()))
                    _found.Add(cat);
            return _found;
        }
    }
}
