namespace Game.Gameboard.Cats.Indicator;

/// <summary>One of the things that the bubble over a cat's head can show.</summary>
public interface ICatIndicatorView
{
    /// <summary>Whether the view wants to be shown.</summary>
    bool IsActive { get; }

    void Show();

    /// <returns>Ends when the view has disappeared.</returns>
    Task Hide();
}

/// <summary>Shows nothing: while it is active, the bubble is hidden.</summary>
public sealed class VoidIndicatorView : ICatIndicatorView
{
    public bool IsActive { get; set; }

    public void Show() { }
    public Task Hide() => Task.CompletedTask;
}

public static class IndicatorExtension
{
    /// <param name="transition">Runs between hiding the current view and showing the next.</param>
    public static async Task Replace(this ICatIndicatorView current, ICatIndicatorView next, Func<Task>? transition)
    {
        await current.Hide();
        if (transition is not null) await transition();
        next.Show();
    }
}
