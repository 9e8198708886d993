namespace Moxa.Desktop;

/// <summary>The state of a button or key in this frame. A press that was shorter than a frame counts as down for one frame.</summary>
internal struct Latch
{
    private bool _isOwed;

    public bool IsDown { get; private set; }

    /// <param name="isHeld">Whether the button is down right now.</param>
    /// <param name="wasTapped">Whether the button went down and up again since the last frame.</param>
    public void Advance(bool isHeld, bool wasTapped)
    {
        _isOwed |= wasTapped;
        // Between two presses in a row, the button has to be up for a frame.
        var showsTap = _isOwed && !IsDown;
        IsDown = showsTap || isHeld && !_isOwed;
        if (showsTap) _isOwed = false;
    }
}
