/*
 * Runs simulated players in parallel and turns what stops them into problems at the chapter they
 * reached. A derived check supplies Complaint, which plays and judges one player's game. Play
 * wraps it so that an InvalidOperationException becomes a complaint as well.
 */
using Moxa.Content.Playing;

namespace Moxa.Content.Checks;

/// <summary>Plays the game with several different simulated players, and reports their complaints.</summary>
public abstract class PlayersCheck : ISlowCheck
{
    private const int Players = 24;

    public IEnumerable<Problem> Find(Contents contents)
    {
        var models = contents.Load();
        // A game has to be played before its chapter is read, so Play stands before Chapter in the
        // tuple. AsOrdered keeps the players in order, so if several get stuck in the same
        // chapter, the one with the lowest number is reported.
        return Enumerable.Range(1, Players).AsParallel().AsOrdered()
            .Select(character => (Character: character, Player: SimulatedPlayer.Begin(models, character)))
            .Select(game => (game.Character, Complaint: Play(game.Player), Chapter: Chapter(game.Player)))
            .Where(game => game.Complaint is not null).DistinctBy(game => game.Chapter)
            .Select(game => contents.Design.Find(game.Chapter)!.Wrong($"player {game.Character} came as far as this: {game.Complaint}"));
    }

    /// <returns>What was wrong with the game, if anything.</returns>
    protected abstract string? Complaint(SimulatedPlayer player);

    private string? Play(SimulatedPlayer player)
    {
        try
        {
            return Complaint(player);
        }
        catch (InvalidOperationException e)
        {
            return e.Message;
        }
    }

    /// <summary>
    /// Takes the last story chapter in quest order that is active or collected. At least one has to
    /// be, as Last throws otherwise.
    /// </summary>
    private static string Chapter(SimulatedPlayer player) => player.Town.Area.Quests
        .Last(quest => quest is { IsQuestGroup: true, IsStoryQuest: true } && (quest.IsActive || quest.IsCollected))
        .Data.Name;
}
