/*
 * Opens a cat's card in a settled town and clicks on to the next cat until all have been shown,
 * twice. After each round it prints the slowest click, the number of models and whether the
 * preview still has its first texture, so that the two rounds can be compared.
 */
using ClientTests;
using Game.UI.Common;
using Moxa.Engine.Animation;
using Shared.GameArea;

namespace GameBenchmarks;

public static class CatCards
{
    /// <summary>Pages twice through the cards of all cats. The second round must reuse the models and the texture of the first.</summary>
    [Measurement]
    public static void PageThroughAllCats()
    {
        using var town = TestTown.Settled(days: 30);
        var cats = town.Area.Cats;
        // Cats that the town doesn't have yet all move into the first cat's house.
        foreach (var cat in town.Area.Config.Cats.Where(cat => !town.Area.IsCatSummoned(cat))) cats.AddCat(cat, cats[0].House!);
        var card = town.OpenCard(town.Lucky);
        var preview = card.Object.InChildren<UIRendererCatView>()!;
        var texture = preview.RenderCamera.Target;
        for (var round = 1; round <= 2; round++)
        {
            // Tuples compare by their first item, so Max returns the longest frame together with
            // its page. Pages count clicks: page 1 is the card after the first click.
            var (longest, page) = Enumerable.Range(1, cats.Count).Max(n => (FrameCost.Of(town, 20, card.OnNextCatClick).Longest, n));
            var sameTexture = preview.RenderCamera.Target == texture;
            var models = town.World.Find("Pooled objects")!.AllInChildren<Animator>(inactive: true).Count;
            Console.WriteLine($"  round {round} of {cats.Count} cards: longest frame {longest:0.0} ms (card {page}), "
                + $"{models} models in the pools, {preview.Stage.Anchor.Children.Count} on the stage, same texture: {sameTexture}");
        }
        Console.WriteLine($"  a card at rest: {FrameCost.Of(town, 600)}");
    }
}
