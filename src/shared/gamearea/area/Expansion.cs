using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Area;

/// <summary>A part of the land: locked at first, then ready to be unlocked, then unlocked.</summary>
[ProtoContract(198)]
[ProtoInclude(108)]
public sealed class Expansion : GameAreaUnit
{
    public Expansion()
    {
    }

    public Expansion(GameAreaState gameArea, ExpansionData data) : base(gameArea)
    {
        Data = data;
        IsUnlocked = data.StartUnlocked;
    }

    [ProtoMember(1)] public ExpansionData Data { get; private set; }
    [ProtoMember(2)] public bool IsUnlocked { get; private set; }
    [ProtoMember(3)] public int Gathered { get; private set; }

    /// <summary>Whether treasure hunts have found all items that are needed to unlock the expansion.</summary>
    public bool IsFinished => Gathered == Data.UnlockAmount;

    public Expansion? Previous => GameArea.ExpansionManager.GetExpansionById(Data.ExpansionId - 1);
    public Expansion? Next => GameArea.ExpansionManager.GetExpansionById(Data.ExpansionId + 1);

    /// <summary>
    /// Counts the targets that a treasure hunt has found, up to the needed amount. Returns false while the previous expansion is locked.
    /// </summary>
    public bool ConsumeItems(int targetsAmount)
    {
        if (Previous is not { IsUnlocked: true }) return false;
        Gathered = Math.Min(Gathered + targetsAmount, Data.UnlockAmount);
        return true;
    }

    protected override void OnLoadCompleted() => GameArea.Area.GridCells.Unlock(this);

    private void Open()
    {
        IsUnlocked = true;
        GameArea.Area.GridCells.Unlock(this);
    }

    /// <summary>Unlocks the first expansion for which all items were found.</summary>
    [ProtoContract(305)]
    [ProtoInclude(550)]
    public class Unlock : Command
    {
        public Expansion Expansion { get; private set; }

        protected override bool Check()
        {
            Expansion = GameArea.ExpansionManager.Expansions.FirstOrDefault(expansion => expansion is { IsUnlocked: false, IsFinished: true })
                ?? throw new InvalidOperationException("Cannot find expansion to Unlock");
            return true;
        }

        protected override void Execute() => Expansion.Open();
    }

    /// <summary>Unlocks all expansions.</summary>
    [ProtoContract(252)]
    [ProtoInclude(1003)]
    public class DebugUnlock : Command, IDebugCommand
    {
        protected override void Execute()
        {
            foreach (var expansion in GameArea.ExpansionManager.Expansions) expansion.Open();
        }
    }
}
