namespace Game.Gameboard.Cats.Indicator;

/// <summary>One of the concerns that want the bubble over a cat's head.</summary>
public interface ICatIndicatorView
{
    /// <summary>It wants the bubble now.</summary>
    bool IsActive { get; }

    void Show();

    /// <returns>Ends when nothing of it is seen any more.</returns>
    Task Hide();
}

/// <summary>Wants nothing to be seen.</summary>
public sealed class VoidIndicatorView : ICatIndicatorView
{
    public bool IsActive { get; set; }

    public void Show() { }
    public Task Hide() => Task.CompletedTask;
}

public static class IndicatorExtension
{
    /// <param name="transition">Runs when the one has gone, and the other waits for it.</param>
    public static async Task Replace(this ICatIndicatorView current, ICatIndicatorView next, Func<Task>? transition)
    {
        await current.Hide();
        if (transition is not null) await transition();
        next.Show();
    }
}
