using Moxa.Engine;
using Shared.Utilities;

namespace Game.Gameboard;

/// <summary>The lower part of the town hall, which has a skin for each level.</summary>
public sealed class TownhallDownPlace : Component
{
    /// <summary>The names of the skins from level 0 on, separated by spaces. The last one serves all higher levels.</summary>
    [SceneField] private string _tiers = "";

    private ModelSkinMediator _skinMediator = null!;

    public static TownhallDownPlace? Instance { get; private set; }

    public void UpdateView(int level)
    {
        var tiers = _tiers.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (tiers.Length > 0) _skinMediator.ActivateSkin("TownhallDown", tiers.AtOrNearest(level));
    }

    protected override void OnCreated()
    {
        _skinMediator = Object.Add<ModelSkinMediator>();
        Instance = this;
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }
}
