using Game.UI;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.Sound;

/// <summary>Gives the button on the same object a click sound of its own.</summary>
public sealed class SoundPlayOnButtonClick : Component
{
    [SceneField] public AudioClipGroup OnClickClipGroup { get; set; }

    protected override void OnStarted()
    {
        if (Object.Get<Button>() is { } button) Listen(() => button.OnClick += Play, () => button.OnClick -= Play);
    }

    private void Play() => SoundManager.Instance?.PlayClipGroup(OnClickClipGroup, Transform);
}

/// <summary>Plays a sound when its object is enabled.</summary>
public sealed class SoundPlayOnEnable : Component
{
    [SceneField] public AudioClipGroup PlayClipGroup { get; set; }

    protected override void OnEnabled() => Run(Play());

    private IEnumerator<Wait> Play()
    {
        yield return Wait.Frame;
        SoundManager.Instance?.PlayClipGroup(PlayClipGroup, Transform);
    }
}

/// <summary>Plays the sounds of opening and closing popups. The <see cref="LevelUpPopup"/> has sounds of its own.</summary>
public sealed class SoundPopupHandler : Component
{
    [SceneField] public AudioClipGroup DefaultOnOpen { get; set; }
    [SceneField] public AudioClipGroup LevelUpOnOpen { get; set; }
    [SceneField] public AudioClipGroup LevelUpOnClose { get; set; }
    [SceneField] public AudioClipGroup DefaultOnClose { get; set; }

    public void OnPopupOpened(Popup popup) => Play(IsLevelUp(popup) ? LevelUpOnOpen : DefaultOnOpen);
    public void OnPopupClosed(Popup popup) => Play(IsLevelUp(popup) ? LevelUpOnClose : DefaultOnClose);

    private static bool IsLevelUp(Popup popup) => popup is LevelUpPopup;
    private void Play(AudioClipGroup sound) => SoundManager.Instance?.PlayClipGroup(sound, Transform);
}

/// <summary>Plays a sound again and again.</summary>
public sealed class SoundRepeatPlay : Component
{
    private float _timer;

    [SceneField] public AudioClipGroup PlayClipGroup { get; set; }

    /// <summary>Seconds between two plays. With 0 or less, the sound is played only once.</summary>
    [SceneField] public float LoopDuration { get; set; } = 1;

    protected override void OnEnabled() => _timer = 0.01f;

    protected override void OnFrame(float seconds)
    {
        if (_timer <= 0) return;
        _timer -= seconds;
        if (_timer > 0) return;
        SoundManager.Instance?.PlayClipGroup(PlayClipGroup, Transform);
        _timer = LoopDuration;
    }
}
