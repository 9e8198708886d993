/*
 * Holds what is saved of one town and puts it together again on loading. Deserialize publishes the
 * object in the context, so that the units and timers inside can find their town while they are
 * read; Deserialized withdraws it and runs Initialize. Afterwards they share this object and its
 * clock, CurrentTime.
 */
using Game.Protobuf;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Offers;
using Shared.GameArea.Quests;
using Shared.GameEvents.ThEvent;
using Shared.IAP;
using Shared.Platform.Messages;
using Shared.Player;
using Shared.TreasureHunting;
using Shared.Tutorial;
using Shared.Utilities;

namespace Shared.GameArea;

/// <summary>A player's town: its clock, its buildings and cats, and the rules for everything in it.</summary>
/// <remarks>This file contains the saved members. The other files of this class contain the rules.</remarks>
[ProtoContract(210)]
public partial class GameAreaState
{
    public GameAreaState()
    {
    }

    /// <summary>
    /// Sets only the player and the config. Inventory, Quests and the other managers are still null
    /// when this returns, so rules that read them can't run yet.
    /// </summary>
    public GameAreaState(PlayerState player)
    {
        Player = player;
        Config = player.Context.Models.GetModel<GameAreaData>(nameof(GameAreaData))!;
    }

    [ProtoReference] public PlayerState Player { get; private set; }
    [ProtoMember(1)] public GameAreaData Config { get; private set; }
    [ProtoMember(2)] private Counters counters = new();
    [ProtoMember(3)] public ItemInventory Inventory { get; private set; }
    [ProtoMember(4)] public QuestManager Quests { get; private set; }
    [ProtoMember(6)] public long LastSequenceNumber { get; set; }
    /// <summary>
    /// Timers measure against this value, not the system clock. With 10:03 here, a running timer of
    /// 5 minutes that started at 10:00 has 2 minutes left.
    /// </summary>
    [ProtoMember(7)] public DateTime CurrentTime { get; set; }
    [ProtoMember(8)] public TimeSpan DebugTime { get; set; }
    [ProtoMember(9)] public DateTime LastUpdate { get; private set; }
    [ProtoMember(10)] public Rand Random { get; private set; }
    [ProtoMember(11)] public BuildingManager Buildings { get; private set; }
    [ProtoMember(12)] private int _currentLevel;
    [ProtoMember(13)] public CatsManager Cats { get; private set; }
    [ProtoMember(15)] public TimeSpan TutorialTime { get; set; }
    [ProtoMember(16)] public AreaManager Area { get; private set; }
    [ProtoMember(17)] public OffersManager OffersManager { get; private set; }
    [ProtoMember(18)] public ViewState View { get; private set; }
    [ProtoMember(21)] public ExpansionManager ExpansionManager { get; private set; }
    [ProtoMember(22)] public MinigamePool Minigames { get; private set; }
    [ProtoMember(24)] public PurchaseManager PurchaseManager { get; private set; }
    [ProtoMember(25)] public TreasureHuntingManager TreasureHunting { get; private set; }
    [ProtoMember(26)] public ThDungeonManager ThDungeon { get; private set; }
    [ProtoMember(27)] public ThEventManager ThEventManager { get; private set; }
    [ProtoMember(28)] public int MigrationCounter { get; private set; }

    /// <summary>Publishes executed commands and other messages of the rules.</summary>
    public TypedMessageDispatcher Dispatcher => Player.Context.Dispatcher;

    /// <summary>
    /// Has to happen before the members are read: a unit adds itself to its GameArea as soon as its
    /// id is set, and an active timer registers there once it is read.
    /// </summary>
    [ProtoDeserialize]
    private void Deserialize(IProtoContext context) => context.SetReference(nameof(GameAreaState), this);

    [ProtoDeserialized]
    private void Deserialized(IProtoContext context)
    {
        context.SetReference(nameof(GameAreaState), null);
        // Comes last, because by now the units and active timers have registered themselves.
        Initialize(firstTime: false);
    }

    [ProtoContract(211)]
    public class Counters
    {
        [ProtoMember(1)] public long UnitIds { get; set; }
        [ProtoMember(2)] public long TimerIds { get; set; }
    }
}
