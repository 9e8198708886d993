using Moxa.Engine;
using Moxa.Engine.Space;
using Shared.Platform.Logger;

namespace Game.Gameboard;

/// <summary>Added to the town hall. Gives its lower part, which is an object of its own, the look of the current level.</summary>
public sealed class TownhallUpPlace : Component
{
    private static TownhallUpPlace? _instance;

    [SceneField] private List<Collider> _bottomColliders = [];

    public static TownhallUpPlace? Instance
    {
        get
        {
            if (_instance is null) Log.Error("TownhallUpPlace: instance not specified");
            return _instance;
        }
    }

    public BuildingObject Building => field ??= Object.Get<BuildingObject>()!;

    /// <summary>Whether the lower part takes clicks.</summary>
    public bool BottomColliderActivity
    {
        get;
        set
        {
            field = value;
            foreach (var collider in _bottomColliders) collider.Enabled = value;
        }
    }

    protected override void OnCreated()
    {
        BottomColliderActivity = false;
        _instance = this;
    }

    protected override void OnStarted()
    {
        if (Building.Unit?.State is not { } state) return;
        Listen(() => state.StateChanged += UpdateView, () => state.StateChanged -= UpdateView);
        UpdateView();

        void UpdateView() => TownhallDownPlace.Instance?.UpdateView(state.Level);
    }

    protected override void OnDestroyed()
    {
        if (_instance == this) _instance = null;
    }
}
