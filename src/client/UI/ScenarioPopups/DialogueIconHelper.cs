using Game.Assets;
using Game.Managers;
using Moxa.Engine.Drawing;
using Shared.Platform.Logger;

namespace Game.UI.ScenarioPopups;

/// <summary>Finds the portrait of a speaker. It has no cache of its own, because the world's resources keep loaded sprites.</summary>
public static class DialogueIconHelper
{
    public const string GiftBoxActorName = "#GiftBox";
    public const string EvilEyesActorName = "#EvilEyes";

    public static Sprite? GetIcon(string actorId)
    {
        var icon = actorId switch
        {
            GiftBoxActorName => GameManager.UiSettings.DialogueIconSettings.GiftBoxIcon,
            EvilEyesActorName => GameManager.UiSettings.DialogueIconSettings.EvilEyesIcon,
            _ => GameManager.GameArea.Config.Cats.LastOrDefault(cat => cat.Name == actorId)?.Icon.Load() as Sprite,
        };
        if (icon is null) Log.Error($"DialogueIconHelper: not found sprite for '{actorId}'");
        return icon;
    }
}
