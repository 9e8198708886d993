using Game.Sound;
using Moxa.Engine;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>The sound of the whiskers: the cats meow when a hidden part is right next to them.</summary>
public sealed class THSpiderSenseIndicatorFxHandler : Component
{
    public void OnClose() => Run(PlayMeowSeries(count: 3, waitDuration: 0.33f));

    private IEnumerator<Wait> PlayMeowSeries(int count, float waitDuration)
    {
        for (var i = 0; i < count; i++)
        {
            SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.CatMeow, Transform);
            yield return Wait.Seconds(waitDuration);
        }
    }
}
