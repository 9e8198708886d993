using System.Globalization;
using Shared.Assets;
using Util;

namespace Game.Gameboard.Minigames;

/// <summary>Chooses what a cat says about its mini-game. Each cat has a few lines for every kind of game.</summary>
public static class MinigameText
{
    public const int TotalCount = 3;
    public const string IdThing = "id_thing", IdCat = "id_cat", IdBuilding = "id_building";

    public enum Type { Care, Digging, Pick, GuidanceBuilding, GuidanceCat, Hog, Tap }

    /// <summary>From 1 to <see cref="TotalCount"/>.</summary>
    public static int GetRandomIndex() => Luck.Dice.Next(TotalCount) + 1;

    public static TextId GetText(Type type, string catName)
    {
        var kind = type switch
        {
            Type.Care => "care",
            Type.Digging => "digging",
            Type.Pick => "pick",
            Type.GuidanceBuilding => "guidance_building",
            Type.GuidanceCat => "guidance_cat",
            Type.Hog => "hog",
            Type.Tap => "",
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
        return TextId.Parse(string.Create(CultureInfo.InvariantCulture, $"mg.{catName}.{kind}_{GetRandomIndex()}"));
    }
}
