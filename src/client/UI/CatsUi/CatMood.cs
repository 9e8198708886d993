using Game.Assets;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.CatsUi;

/// <summary>Shows a cat's relation to the player as a bar, together with the cat's mood.</summary>
public sealed class CatMood : UiComponent
{
    private const float SmallestChange = 0.01f;

    [SceneField] private Slider _slider = null!;
    [SceneField] private Image _moodIcon = null!;
    [SceneField] private LText _moodText = null!;

    private Cat? _cat;
    private float _progress = -1;

    /// <summary>Always the normal mood, because the rules have no other.</summary>
    public static CatMoodName GetCurrentMood(Cat cat) => CatMoodName.Normal;

    public void Setup(Cat cat)
    {
        (_cat, _progress) = (cat, -1);
        UpdateCatRelation();
    }

    public void UpdateCatRelation()
    {
        if (_cat is null || Math.Abs(_cat.PlayerRelation.Progress - _progress) < SmallestChange) return;
        _slider.NormalizedValue = _progress = _cat.PlayerRelation.Progress;
        var mood = GameManager.UiSettings.CatMoodSettings.GetVisual(GetCurrentMood(_cat))!;
        _moodIcon.Show(mood.Icon);
        _slider.Fill?.Object.Get<Image>()?.Show(mood.ProgressIcon);
        _moodText.SetTextReplacement("color1", mood.Color1.GetAsSpecialString(), needRefresh: false);
        _moodText.SetTextReplacement("color2", mood.Color2.GetAsSpecialString(), needRefresh: false);
        _moodText.ChangeTextId(mood.TextId);
    }

    protected override void OnEnabled() => UpdateCatRelation();
}

/// <summary>A mark on the bar of a <see cref="CatMood"/>. The mark lights up when the bar reaches it.</summary>
public sealed class MoodBonus : UiComponent
{
    [SceneField] private SceneObject _reached = null!;

    /// <param name="value">From 0, the start of the bar, to 1.</param>
    public MoodBonus SetPosition(float value)
    {
        Object.Get<Slider>()!.NormalizedValue = value;
        return this;
    }

    public void SetActive(bool active) => _reached.SetActive(active);
}
