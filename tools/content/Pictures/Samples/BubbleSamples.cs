/*
 * Samples of bubbles and other small popups, several of which hang over a building.
 * PopupSample.FindAll collects the methods by their attribute, and the nested classes only keep
 * the many methods called Default apart: a sample is named after its popup, as in "BubblePopup" or
 * "BubblePopup.Dream". The samples that need a building share Target, which picks one that is in
 * view.
 */
using Game.GameCamera;
using Game.Managers;
using Game.UI;
using Game.UI.Bubbles;
using Game.Utility;
using Shared.Assets;
using Shared.GameArea.Dialogs;
using static Game.UI.UIManager;
using SceneObject = Moxa.Engine.SceneObject;

namespace Moxa.Content.Pictures.Samples;

internal static class BubbleSamples
{
    /// <summary>The building that stands nearest to the middle of the picture.</summary>
    internal static SceneObject Target
    {
        // Worked out at each read, so the answer follows the camera. It needs a loaded town and a
        // main camera.
        get
        {
            var (town, camera) = (GameManager.Instance.GameAreaObject, CameraManager.MainCamera!);
            // A building without an object in the scene gives null here, and OfType drops it.
            var buildings = GameManager.GameArea.Buildings.Select(building => town.GetBuilding(building.Id)?.Object).OfType<SceneObject>();
            // The length is the distance from the canvas origin: of buildings at 300, 40 and 120,
            // the one at 40 is taken.
            return buildings.MinBy(building => camera.PointOnCanvas(building.Transform.Position).Length())!;
        }
    }

    internal static class Bubble
    {
        [Sample<BubblePopup>]
        private static Task Default() => Show(new(BubblePopup.Icon.GuidanceCat, BubblePopup.Mode.Talk));

        [Sample<BubblePopup>]
        private static Task Dream() => Show(new(BubblePopup.Icon.CareFirst, BubblePopup.Mode.Dream));

        /// <summary>
        /// Target is read after the popup has arrived, so the building is chosen by the camera's
        /// position at that moment.
        /// </summary>
        private static async Task Show(BubblePopup.Options options) =>
            (await Layers.World.GetPopup<BubblePopup>()).Open(Target, options, null);
    }

    internal static class Digging
    {
        [Sample<DigPrizePopup>]
        private static async Task Default()
        {
            // GetPopup only supplies the popup; Open ties it to the building, and the switch to
            // digging comes after that.
            var popup = await Layers.World.GetPopup<DigPrizePopup>();
            popup.Open(Target);
            popup.SetDigging();
        }
    }

    internal static class Sleep
    {
        [Sample<SleepPopup>]
        private static async Task Default() => (await Layers.World.GetPopup<SleepPopup>()).Open(Target);
    }

    internal static class Hog
    {
        [Sample<HOGCatPopup>]
        private static async Task Default() => (await Layers.World.GetPopup<HOGCatPopup>()).Open();
    }

    internal static class FlyingText
    {
        [Sample<FlyingTextPopup>]
        private static Task Default() => FlyingTextPopup.DoOpenPopup(TextParams.Format("ui.forceupdate.description"));
    }

    internal static class Dialog
    {
        [Sample<DialogPopup>]
        private static async Task Default()
        {
            // Any cat with a description and an icon will do, so the first one in the
            // configuration serves, whether or not it lives in the town.
            var cat = GameManager.GameArea.Config.Cats[0];
            var popup = await GameManager.Instance.UI.AddPopup<DialogPopup>(Layers.Ui, force: true);
            popup.Open(new DialogModel((cat.DescriptionID, cat.Icon)));
        }
    }

    internal static class Highlight
    {
        [Sample<HighlightPopup>]
        private static async Task Default() =>
            (await Layers.World.GetPopup<HighlightPopup>()).Open(Target.Transform, HighlightPosition.Top);
    }
}
