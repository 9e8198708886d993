using System.Globalization;
using Moxa.Engine.Input;
using Util;

namespace Moxa.Engine.Ui;

/// <summary>A line of text that the player writes.</summary>
public sealed class InputField : Selectable, IPointerClick
{
    private const float FirstRepeat = 0.4f, NextRepeat = 0.035f, BlinkTime = 0.5f;

    private int _caret;
    private float _held, _blink;

    /// <summary>The marked part of the text. The next edit replaces it.</summary>
    private (int Start, int End) _marked;

    [SceneField]
    public string Text { get; set => Set(ref field, value); } = "";

    /// <summary>Shows the text, as it is written.</summary>
    [SceneField]
    public Label Label { get; set; } = null!;
    [SceneField]
    public RectTransform Caret { get; set; } = null!;

    /// <summary>Lies behind the marked part of the text.</summary>
    [SceneField]
    public RectTransform Mark { get; set; } = null!;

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

    private bool IsMarked => _marked.End > _marked.Start;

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
        if (!e.IsSecondTap) _marked = default;
    }

    public void PointerClick(PointerEvent e)
    {
        if (!e.IsSecondTap) return;
        // A double click marks a word, and a triple click the whole text. The dots of a password show no words.
        if (IsMasked || IsMarked) MarkPart(0, Text.Length);
        else MarkPart(Text[.._caret].LastIndexOf(' ') + 1, Text.IndexOf(' ', _caret) is >= 0 and var end ? end : Text.Length);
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
        ShowAt(_caret, Caret, isWriting && _blink < BlinkTime);
        ShowAt(_marked.Start, Mark, isWriting && IsMarked);
        if (IsMarked) Mark.SetSize(Mark.Size with { X = Label.CaretX(_marked.End) - Label.CaretX(_marked.Start) });
    }

    /// <summary>Shows or hides the caret or the mark. It begins at this place in the text.</summary>
    private void ShowAt(int place, RectTransform shape, bool isShown)
    {
        if (shape.Object.ActiveSelf != isShown) shape.Object.SetActive(isShown);
        if (!isShown) return;
        shape.LocalPosition = new(shape.Parent!.ToLocal(Label.Rect.ToWorld(new(Label.CaretX(place), 0, 0))).X, shape.LocalPosition.Y, 0);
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
        // In a slow frame, Control may be up again before the game sees the other key. A key that types a letter is no shortcut: some
        // systems report AltGr as Control and Alt.
        if (input.Typed == "" && (input.IsDown(Key.Control) || input.WasReleased(Key.Control)))
        {
            // The game knows keys by their place. On French keyboards, the A is where others have the Q.
            if (input.WasPressed(Key.A) || input.WasPressed(Key.Q)) MarkPart(0, Text.Length);
            if (input.WasPressed(Key.V)) Insert(World.Application.Clipboard.TrimEnd('\r', '\n').ReplaceLineEndings(" "));
        }
        Insert(input.Typed);
        if (Strikes(Key.Backspace)) Replace(Previous(_caret), _caret, "");
        if (Strikes(Key.Delete)) Replace(_caret, Next(_caret), "");
        if (Strikes(Key.Left)) MoveCaret(IsMarked ? _marked.Start : Previous(_caret));
        if (Strikes(Key.Right)) MoveCaret(IsMarked ? _marked.End : Next(_caret));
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
        if (typed == "") return;
        var letters = string.Concat(typed.Where(c => !char.IsControl(c)));
        if (letters != "") Replace(_caret, _caret, letters);
    }

    /// <summary>Replaces the marked part of the text if there is one, and otherwise this part.</summary>
    private void Replace(int from, int to, string letters)
    {
        if (IsMarked) (from, to) = _marked;
        var rest = Text.Remove(from, to - from);
        var room = MaxLength > 0 ? Math.Max(0, MaxLength - Length(rest)) : int.MaxValue;
        if (Length(letters) > room) letters = new StringInfo(letters).SubstringByTextElements(0, room);
        Text = rest.Insert(from, letters);
        MoveCaret(from + letters.Length);
    }

    private void MarkPart(int start, int end)
    {
        MoveCaret(end);
        _marked = (start, end);
    }

    private void MoveCaret(int place) => (_caret, _blink, _marked) = (Math.Clamp(place, 0, Text.Length), 0, default);

    // Steps over whole letters: some are written with several characters.
    private int Next(int place) => place + StringInfo.GetNextTextElementLength(Text, place);
    private int Previous(int place) => StringInfo.ParseCombiningCharacters(Text).LastOrDefault(start => start < place);
    private static int Length(string text) => new StringInfo(text).LengthInTextElements;

    private void Set(ref string field, string value)
    {
        if (field == value) return;
        field = value;
        (_caret, _marked) = (Math.Min(_caret, value.Length), default);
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
