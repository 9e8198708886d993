/*
 * Turns the mini-game in a cat's state into a session, and ends the session when that game
 * completes. MinigameScheduler calls TryEnableMinigame for restored games and after starting a new
 * one; the Completed event leads to TryDisableMinigame.
 */
using Game.Gameboard.Cats;
using Moxa.Engine;
using Shared.GameArea.Cats.Minigame;

namespace Game.Gameboard.Minigames;

/// <summary>A component of every cat. It keeps a session for as long as the game's state has a mini-game for the cat.</summary>
public sealed class MinigameObject : Component
{
    private IDisposable? _completion;

    public MinigameSession? Session { get; private set; }

    public void TryEnableMinigame()
    {
        var cat = Object.Get<CatObject>()!;
        // Repeated calls are harmless: an existing session is kept.
        if (Session is not null || cat.Unit.CurrentMinigame is not { } minigame) return;
        Session = minigame.Data switch
        {
            MinigameDataCare => MinigameFactory.CreateCareSession(cat),
            MinigameDataDigging => MinigameFactory.CreateDiggingSession(cat),
            MinigameDataGuidanceCat data => MinigameFactory.CreateGuidanceSession(cat, data),
            MinigameDataGuidanceBuilding data => MinigameFactory.CreateGuidanceSession(cat, data),
            MinigameDataPick data => MinigameFactory.CreatePickSession(cat, data),
            MinigameDataHog data => MinigameFactory.CreateHogSession(cat, data),
            _ => null,
        };
        // Nothing is subscribed here, so a later call can try again.
        if (Session is null) return;
        _completion = Listen(() => minigame.Completed += TryDisableMinigame, () => minigame.Completed -= TryDisableMinigame);
    }

    public void TryDisableMinigame()
    {
        // Session is cleared before Disable runs, so a nested or second call returns here and the
        // scenario's Exit runs once.
        if (Session is not { } session) return;
        Session = null;
        _completion?.Dispose();
        session.Disable();
    }
}
