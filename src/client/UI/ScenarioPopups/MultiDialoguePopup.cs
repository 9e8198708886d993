using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.Platform.Logger;

namespace Game.UI.ScenarioPopups;

/// <summary>A talk among cats, as a chat: each click brings a bubble from below, which pushes the earlier ones up.</summary>
[Popup(nameof(MultiDialoguePopup))]
public sealed class MultiDialoguePopup : Popup
{
    private const float FirstAlpha = 0.3f;

    private readonly List<DialogueMessage> _pool = [];
    private readonly List<DialogueMessage> _activeMessages = [];

    [SceneField] private DialogueMessage _template = null!;
    [SceneField] private RectTransform _rootMessage = null!;
    [SceneField] private Label _hint = null!;
    [SceneField] private int _amountClickAfterShowAllMessages = 2;
    /// <summary>Seconds that a new bubble takes to move in.</summary>
    [SceneField] private float _moveMessageAnimationDuration = 0.4f;

    private DialogueMessageContext[] _messages = [];
    private int _currentMessageIndex;
    private bool _isLeftAnchor;
    private Sprite? _lastIcon;
    private Sequence? _showingMessage;

    /// <summary>The bubbles on the screen, the oldest first.</summary>
    public IReadOnlyList<DialogueMessage> ActiveMessages => _activeMessages;

    public void Open(DialogueMessageContext[] messages)
    {
        _showingMessage?.Kill();
        while (_activeMessages.Count > 0) Recycle(_activeMessages[0]);
        (_messages, _currentMessageIndex, _isLeftAnchor, _lastIcon) = (messages, -1, false, null);
        Open();
        Layout.Rebuild(Rect);
        ShowNextMessage();
    }

    public override void DebugOpen()
    {
        Open([
            new("tutor.text.t_dialog_never_find_others", null, DialogueIconHelper.EvilEyesActorName),
            new("tutor.text.t_dialog_white_eyes", null, "CatLucky"),
            new("tutor.text.t_dialog_dont_be_afraid", null, "CatMoon"),
        ]);
        while (_currentMessageIndex < _messages.Length - 1)
        {
            _showingMessage?.Kill(complete: true);
            ShowNextMessage();
        }
    }

    /// <summary>Shows the next line, unless a bubble is still moving in.</summary>
    public void NextDialogueClicked()
    {
        Log.Debug("DialoguePopup.NextDialogueClicked");
        if (_showingMessage is not { IsRunning: true }) ShowNextMessage();
    }

    /// <summary>
    /// Works like a click, which is ignored while a bubble moves in. So an Escape that was meant for the previous screen skips no line.
    /// </summary>
    public override void OnBackButton() => NextDialogueClicked();

    public void CancelDialogue()
    {
        _showingMessage?.Kill();
        CloseDialogue();
    }

    /// <summary>Closes the popup. The bubbles fade out with it, and are used again by the next dialogue.</summary>
    public void CloseDialogue() => SimpleClose();

    private void ShowNextMessage()
    {
        var index = ++_currentMessageIndex;
        var end = _messages.Length + _amountClickAfterShowAllMessages - 1;
        _hint.Say(new TextId(index < end - 1 ? "tutor.hint.next" : "tutor.hint.close"));
        if (index < _messages.Length) Show(_messages[index]);
        else if (index >= end) CloseDialogue();
    }

    private void Show(DialogueMessageContext line)
    {
        var icon = line.Icon;
        var isSameSpeaker = icon == _lastIcon;
        if (icon is not null && !isSameSpeaker) _isLeftAnchor = !_isLeftAnchor;
        _lastIcon = icon;
        var message = GetNewMessage();
        message.Show();
        message.Init(line.TextId, icon, _isLeftAnchor ? DialogueMessage.AnchorType.Left : DialogueMessage.AnchorType.Right);
        AnimateMessages(message, animateIcon: isSameSpeaker);
        _activeMessages.Add(message);
    }

    private DialogueMessage GetNewMessage()
    {
        if (_pool is not [var pooled, ..]) return _template.Object.Copy(_rootMessage.Object).Get<DialogueMessage>()!;
        _pool.RemoveAt(0);
        return pooled;
    }

    /// <param name="animateIcon">Whether the portrait fades over from the last bubble to this one.</param>
    private void AnimateMessages(DialogueMessage message, bool animateIcon)
    {
        Layout.Rebuild(message.Rect);
        var (duration, height) = (_moveMessageAnimationDuration, message.Rect.Size.Y);
        var target = (height - _rootMessage.Size.Y) / 2;
        message.Rect.AnchoredPosition = new(0, target - 2 * height);
        message.Group.Alpha = FirstAlpha;
        _showingMessage = World.Tweens.Sequence()
            .Join(Slide(message, target, duration * 1.1f))
            .Join(message.Group.FadeTo(1, duration * 0.8f));
        _showingMessage.On(this).OnComplete(RecycleThoseAbove);
        if (_activeMessages is not [.., var last]) return;

        var push = Math.Max(0, target - _activeMessages.Min(older => older.Rect.AnchoredPosition.Y - older.Rect.Size.Y));
        foreach (var older in _activeMessages) _showingMessage.Join(Slide(older, older.Rect.AnchoredPosition.Y + push, duration));
        if (!animateIcon) return;
        last.AnimateAlphaIcon(1, 0, duration * 1.1f);
        message.AnimateAlphaIcon(0, 1, duration * 1.1f);
    }

    private Tween Slide(DialogueMessage message, float y, float duration) =>
        World.Tweens.To(() => message.Rect.AnchoredPosition, place => message.Rect.AnchoredPosition = place, new Vector2(0, y), duration);

    private void RecycleThoseAbove()
    {
        foreach (var gone in _activeMessages.FindAll(message => message.Rect.AnchoredPosition.Y > 2 * message.Rect.Size.Y)) Recycle(gone);
    }

    private void Recycle(DialogueMessage message)
    {
        message.Hide();
        _activeMessages.Remove(message);
        _pool.Add(message);
    }
}
