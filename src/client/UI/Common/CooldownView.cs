using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>A time that runs down, as a text and as a bar.</summary>
public sealed class CooldownView : UiComponent
{
    [SceneField] private Label _timeLabel = null!;
    [SceneField] private Slider? _timeSlider;

    private Content? _content;
    private TimeLabel _time;

    public void Setup(Content? content)
    {
        _content = content ?? new();
        Refresh();
    }

    protected override void OnFrame(float seconds)
    {
        if (GameManager.Instance is not null) Refresh();
    }

    private void Refresh()
    {
        if (_content is not { } content) return;
        var time = content.GetTime();
        // GetTime may have called the zero-time handler, and that may have set new content.
        if (content != _content) return;
        _time.Show(_timeLabel, time);
        _timeSlider?.Value = content.GetProgress();
    }

    public sealed class Content
    {
        private Func<TimeSpan>? _getTime;
        private Func<float>? _getProgress;
        private Action? _zeroTimeHandler;
        private TimeSpan _previous;

        public Content SetTimeFunction(Func<TimeSpan>? getTime)
        {
            _getTime = getTime;
            _previous = getTime?.Invoke() ?? TimeSpan.Zero;
            return this;
        }

        public Content SetProgressFunction(Func<float>? getProgress)
        {
            _getProgress = getProgress;
            return this;
        }

        /// <summary>Sets a handler for the end of the time: when it reaches zero, or goes up because the next round has begun.</summary>
        public Content SetZeroTimeHandler(Action? handler)
        {
            _zeroTimeHandler = handler;
            return this;
        }

        public TimeSpan GetTime()
        {
            var time = _getTime?.Invoke() ?? TimeSpan.Zero;
            var isOver = time != _previous && (time > _previous || time == TimeSpan.Zero);
            _previous = time;
            if (isOver) _zeroTimeHandler?.Invoke();
            return time;
        }

        public float GetProgress() => _getProgress?.Invoke() ?? 0.5f;
    }
}
