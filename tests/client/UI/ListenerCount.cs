using System.Collections;
using System.Reflection;
using Game.Managers;
using Game.UI;
using Moxa.Engine;
using Shared.Platform.Messages;

namespace ClientTests;

/// <summary>
/// Counts the listeners that belong to a popup and its parts. The game itself doesn't need this number, so the class reads private fields.
/// </summary>
internal static class ListenerCount
{
    private const BindingFlags Fields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    public static int Of(Popup popup, GameManager game)
    {
        var parts = popup.Object.AllInChildren<Component>(inactive: true).ToHashSet<object>();
        var subscriptions = typeof(Component).GetField("_subscriptions", Fields)!;
        var frameListeners = Read<IEnumerable>(Read<object>(game, "_frameUpdate"), "_listeners").OfType<object>();
        return parts.Sum(part => (subscriptions.GetValue(part) as ICollection)?.Count ?? 0)
            + ListenersOf(game.Context.Dispatcher).Concat(frameListeners).Count(listener => BelongsTo(parts, listener, depth: 3));
    }

    /// <summary>Everything that listens to each frame or to the game's messages.</summary>
    public static List<object> All(GameManager game) =>
        [.. ListenersOf(game.Context.Dispatcher), .. Read<IEnumerable>(Read<object>(game, "_frameUpdate"), "_listeners").OfType<object>()];

    private static IEnumerable<object> ListenersOf(TypedMessageDispatcher dispatcher)
    {
        foreach (var set in Read<IDictionary>(dispatcher, "_listeners").Values)
        {
            set.GetType().GetMethod("ApplyMutations", Fields)!.Invoke(set, null);
            foreach (var listener in Read<IDictionary>(set, "_listeners").Keys) yield return listener;
        }
    }

    /// <summary>Whether a listener is one of the parts, or leads to one through delegates and closures.</summary>
    private static bool BelongsTo(HashSet<object> parts, object? listener, int depth) => listener switch
    {
        Component => parts.Contains(listener),
        Delegate callback => BelongsTo(parts, callback.Target, depth),
        not null when depth > 0 && listener.GetType().IsNested =>
            listener.GetType().GetFields(Fields).Any(field => BelongsTo(parts, field.GetValue(listener), depth - 1)),
        _ => false,
    };

    private static T Read<T>(object owner, string field) => (T)owner.GetType().GetField(field, Fields)!.GetValue(owner)!;
}
