using Game.Protobuf;
using Shared.GameArea;
using Shared.Player.Feedback;

namespace Shared.Player;

/// <summary>Data about the player that isn't part of the town.</summary>
[ProtoContract(37)]
public class PlayerProfile
{
    public PlayerProfile()
    {
    }

    public PlayerProfile(GameAreaState gameArea) => GameArea = gameArea;

    [ProtoReference] public GameAreaState GameArea { get; private set; }

    /// <summary>The player's last rating of the game. Null if there is none.</summary>
    [ProtoMember(1)] public GameRating? Rating { get; private set; }

    /// <summary>How many products the player has bought in the store.</summary>
    [ProtoMember(2)] public int PaymentCount { get; set; }

    public bool Payer => PaymentCount > 0;

    public void UpdateRating(int value) => Rating = new GameRating(GameArea.CurrentTime, value);
    public void ResetRating() => Rating = null;
}
