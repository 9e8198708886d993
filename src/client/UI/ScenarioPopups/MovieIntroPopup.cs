using Game.Managers;
using Game.Sound;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Sound;

namespace Game.UI.ScenarioPopups;

/// <summary>The intro, which tells in a few scenes how the story begins. A click or Escape skips the intro.</summary>
[Popup(nameof(MovieIntroPopup), PopupPriority.Urgent + 1, blockedByTutorial: false)]
public sealed class MovieIntroPopup : Popup
{
    /// <summary>The scenes in the order in which they are played. Each fades in over the previous one.</summary>
    [SceneField] private List<MovieScene> _scenes = [];
    /// <summary>Seconds that each scene lasts.</summary>
    [SceneField] private float _sceneDuration = 5;
    /// <summary>Has two bars for each scene, so the duration of the scenes depends on the tempo.</summary>
    [SceneField] private AudioClip _music = null!;

    private float _time;
    private bool _isPaused;

    public static void TryOpenVoid() => TryOpen().HandleErrors();

    public override void DebugOpen() => Open();

    protected override void OnOpen(bool isReopening)
    {
        SoundManager.Instance?.PlayMusicOrAmbient(_music);
        _time = 0;
        ShowScenes();
    }

    protected override void OnFrameUpdate()
    {
        if (_isPaused) return;
        _time += World.Clock.Delta;
        ShowScenes();
        if (_time >= _scenes.Count * _sceneDuration) SimpleClose();
    }

    /// <summary>Pauses the scenes while the window is minimised, because the music pauses, too.</summary>
    protected override void OnPaused(bool paused) => _isPaused = paused;

    protected override void OnClose()
    {
        if (SoundManager.Instance is { } sound) sound.PlayMusicOrAmbient(sound.MainMusicTheme);
    }

    protected override void OnClosed()
    {
        base.OnClosed();
        foreach (var scene in _scenes) scene.ReleasePictures();
    }

    private static async Task TryOpen() =>
        (await GameManager.Instance.UI.AddPopup<MovieIntroPopup>(UIManager.Layers.Ui, force: true)).Open();

    private void ShowScenes()
    {
        for (var i = 0; i < _scenes.Count; i++) _scenes[i].Show(_time - i * _sceneDuration, _sceneDuration, isLast: i == _scenes.Count - 1);
    }
}
