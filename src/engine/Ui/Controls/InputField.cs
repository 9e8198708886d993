using System.Globalization;
using Moxa.Engine.Input;
using Util;

namespace Moxa.Engine.Ui;

/// <summary>A line of text that the player writes.</summary>
public sealed class InputField : Selectable
{
    private const float FirstRepeat = 0.4f, NextRepeat = 0.035f, BlinkTime = 0.5f;

    private int _caret;
    private float _held, _blink;

    [SceneField]
    public string Text { get; set => Set(ref field, value); } = "";

    /// <summary>Shows the text, as it is written.</summary>
    [SceneField]
    public Label Label { get; set; } = null!;
    [SceneField]
    public RectTransform Caret { get; set; } = null!;

    /// <summary>A hint that is shown as long as there is no text.</summary>
    [SceneField]
    public SceneObject? Placeholder { get; set; }

    /// <summary>The largest number of letters, as the player sees them; 0 for no limit.</summary>
    [SceneField]
    public int MaxLength { get; set; }

    /// <summary>Whether to show a dot for each character, as for a password.</summary>
    [SceneField]
    public bool IsMasked { get; set; }

    public event Action<string>? Changed;

    /// <summary>Raised when the player presses Enter.</summary>
    public event Action<string>? Submitted;

    public override CursorShape Cursor => CursorShape.Text;

    public bool IsWriting => World.Pointers.Selected == Object && IsInteractable;

    public override void Selected() => MoveCaret(Text.Length);

    public override void PointerDown(PointerEvent e)
    {
        base.PointerDown(e);
        var x = World.Canvases.FromPixels(e.Position, Label.Rect).X;
        // Put the caret into the gap between letters that is nearest to the pointer.
        for (_caret = 0; _caret < Text.Length; _caret = Next(_caret))
            if (x < (Label.CaretX(_caret) + Label.CaretX(Next(_caret))) / 2) break;
        _blink = 0;
    }

    protected override void OnEnabled()
    {
        Label.ReadsTags = false;
        Show();
    }

    // When its screen closes, the field is deselected. Otherwise it would take what is typed later, when the screen opens again.
    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (World.Pointers.Selected == Object) World.Pointers.Select(null);
    }

    protected override void OnFrame(float seconds)
    {
        if (IsWriting) Write(seconds);
        // Ask again, because Enter may have ended the writing.
        var isWriting = IsWriting;
        ShowPart(isWriting ? _caret : 0);
        _blink = (_blink + seconds) % (2 * BlinkTime);
        var shown = isWriting && _blink < BlinkTime;
        if (Caret.Object.ActiveSelf != shown) Caret.Object.SetActive(shown);
        if (shown) Caret.LocalPosition = new(Caret.Parent!.ToLocal(Label.Rect.ToWorld(new(Label.CaretX(_caret), 0, 0))).X, Caret.LocalPosition.Y, 0);
    }

    /// <summary>Moves a text that is longer than the field so that this place in the text is visible.</summary>
    private void ShowPart(int place)
    {
        var (area, caret, shift) = (Label.Rect.Rect, Caret.Size.X, 0f);
        var (start, end) = (Label.CaretX(0), Label.CaretX(Text.Length) + caret);
        if (end - start > area.Width)
        {
            var x = Label.CaretX(place);
            shift = Math.Clamp(Math.Clamp(Label.Rect.Shift.X, area.Min.X - x, area.Max.X - caret - x),
                area.Max.X - end, area.Min.X - start);
        }
        if (Label.Rect.Shift.X != shift) Label.Rect.Shift = new(shift, 0);
    }

    private void Write(float seconds)
    {
        var input = World.Input;
        _held = input.IsDown(Key.Backspace) || input.IsDown(Key.Delete)
            || input.IsDown(Key.Left) || input.IsDown(Key.Right) ? _held + seconds : 0;
        if (input.Typed.Length > 0) Insert(input.Typed);
        if (Strikes(Key.Backspace) && _caret > 0) Remove(Previous(_caret), _caret);
        if (Strikes(Key.Delete) && _caret < Text.Length) Remove(_caret, Next(_caret));
        if (Strikes(Key.Left) && _caret > 0) MoveCaret(Previous(_caret));
        if (Strikes(Key.Right) && _caret < Text.Length) MoveCaret(Next(_caret));
        if (input.WasPressed(Key.Home)) MoveCaret(0);
        if (input.WasPressed(Key.End)) MoveCaret(Text.Length);
        if (!input.WasPressed(Key.Enter)) return;
        World.Pointers.Select(null);
        Submitted.TryInvoke(Text);
    }

    /// <summary>True when the key is pressed, and again and again while it is held.</summary>
    private bool Strikes(Key key)
    {
        if (World.Input.WasPressed(key)) return true;
        if (!World.Input.IsDown(key) || _held < FirstRepeat) return false;
        _held -= NextRepeat;
        return true;
    }

    private void Insert(string typed)
    {
        var letters = string.Concat(typed.Where(c => !char.IsControl(c)));
        var room = MaxLength > 0 ? Math.Max(0, MaxLength - Length(Text)) : int.MaxValue;
        if (Length(letters) > room) letters = new StringInfo(letters).SubstringByTextElements(0, room);
        var caret = _caret + letters.Length;
        Text = Text.Insert(_caret, letters);
        MoveCaret(caret);
    }

    private void Remove(int from, int to)
    {
        Text = Text.Remove(from, to - from);
        MoveCaret(from);
    }

    private void MoveCaret(int place) => (_caret, _blink) = (Math.Clamp(place, 0, Text.Length), 0);

    // Steps over whole letters: some are written with several characters.
    private int Next(int place) => place + StringInfo.GetNextTextElementLength(Text, place);
    private int Previous(int place) => StringInfo.ParseCombiningCharacters(Text).Last(start => start < place);
    private static int Length(string text) => new StringInfo(text).LengthInTextElements;

    private void Set(ref string field, string value)
    {
        if (field == value) return;
        field = value;
        _caret = Math.Min(_caret, value.Length);
        if (!IsRunning) return;
        Show();
        Changed.TryInvoke(value);
    }

    private void Show()
    {
        Label.Text = IsMasked ? new string('•', Text.Length) : Text;
        Placeholder?.SetActive(Text.Length == 0);
    }
}
