using System.Numerics;
using System.Reflection;
using Game.Gameboard;
using Game.GameCamera;
using Game.Utility;
using Moxa.Content.Pictures;
using Moxa.Engine;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using Shared.Platform.Messages;

namespace ClientTests;

public sealed partial class TestTown
{
    /// <summary>
    /// The town of a player who has played for some days, and has closed the popups of the start, such as the one for a new level.
    /// </summary>
    public static TestTown Settled(int days)
    {
        var town = new TestTown(days: days);
        town.CloseDialogs();
        return town;
    }

    public void CloseDialogs()
    {
        Run(seconds: 1);
        PlayUntil(PopupSample.MakeRoom);
    }

    public Building BuildingNamed(string model) => Area.Buildings.First(building => building.Item.Name == model);

    /// <summary>Brings a place into the middle of the screen.</summary>
    public void LookAt(Vector3 place)
    {
        Game.Cameras.StopFollowingTarget();
        Game.Cameras.TransitionToPosition(place, 0.05f);
        Run(seconds: 0.5);
    }

    /// <summary>Looks at something that stands in the town, and clicks where the pointer meets it.</summary>
    public void ClickInTown(SceneObject target)
    {
        for (var attempt = 0; attempt < 150; attempt++)
        {
            LookAt(target.Transform.Position);
            for (var height = 0.5f; height < 7; height += 0.25f)
                foreach (var side in (ReadOnlySpan<float>)[0, -1, 1])
                {
                    var camera = CameraManager.MainCamera!;
                    var pixel = camera.PointOnScreen(target.Transform.Position + Vector3.UnitY * height + camera.Transform.Right * side);
                    if (TryClick(target, pixel)) return;
                }
            // A cat may sleep behind a house for minutes.
            Run(seconds: 3);
        }
        Assert.Fail($"{target.Name} can't be clicked.");
    }

    /// <summary>
    /// Clicks on a pixel if the target is there. Cats walk and the camera glides: if the target slips away before the release, nothing is
    /// clicked.
    /// </summary>
    /// <returns>Whether the target got the click.</returns>
    public bool TryClick(SceneObject target, Vector2 pixel)
    {
        if (!IsAimedAt()) return false;
        Hand.Pointer = pixel;
        World.Step(Frame);
        if (!IsAimedAt()) return false;
        Hand.Press();
        World.Step(Frame);
        var isHit = IsAimedAt();
        Hand.Release();
        World.Step(Frame);
        return isHit;

        bool IsAimedAt() => World.Pointers.HitTest(pixel).Object is { } hit && (hit == target || hit.IsChildOf(target));
    }

    public void ClickBuilding(Building building) => ClickInTown(building.GetObject()!.Object);

    /// <summary>Sets what the player has, without a command for the server.</summary>
    public void SetOwned(Item item, long amount)
    {
        var held = (ItemArray)Area.Inventory.Items;
        held.RemoveAmount(Area.Inventory.GetItemAmount(item));
        held.SafeMerge(new ItemAmount(item, amount));
    }

    /// <summary>Sets a building's level and state, without a command for the server.</summary>
    public static void SetBuildingState(Building building, int level, BuildingState.State flags = BuildingState.State.None)
    {
        var upgrade = building.Item.InitialState;
        while (upgrade.Level < level && upgrade.Next is { } next) upgrade = next;
        building.State.Timer.Stop();
        if (flags.HasFlag(BuildingState.State.UnderConstruction)) building.State.Timer.Activate(TimeSpan.FromHours(2));
        if (flags.HasFlag(BuildingState.State.ConstructionCompleted)) building.State.Timer.Complete(triggerCallback: false);
        Call("ChangeUpgrade", upgrade);
        Call("ChangeState", flags);

        void Call(string method, object value) =>
            typeof(BuildingState).GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic)!.Invoke(building.State, [value]);
    }

    /// <summary>Collects the commands of a kind that are executed from now on.</summary>
    public List<T> RecordCommands<T>()
    {
        var recorder = new CommandRecorder<T>();
        Area.Dispatcher.AddListener(recorder);
        return recorder.Commands;
    }

    private sealed class CommandRecorder<T> : ITypedMessageListener<T>
    {
        public List<T> Commands { get; } = [];

        public void HandleMessage(T message) => Commands.Add(message);
    }
}
