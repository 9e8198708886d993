using Shared.GameArea.Items;
using Shared.GameArea.Rewards;

namespace Moxa.Content.Checks;

/// <summary>
/// An item that is drawn at random needs a weight of at least 10 and a valid range of amounts. A draw for a token has to name the token:
/// drawn from all tokens, it could bring a cat before its chapter.
/// </summary>
public sealed class DrawsArePossible : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var draw in contents.Design.All<PossibleItemModel>())
        {
            if (draw.Number(nameof(PossibleItemModel.Weight)) < 10)
                yield return draw.Wrong("its weight has to be 10 or more: the first in a row gets one chance extra.");
            if (draw.Text("_itemCategory") == nameof(ItemCategory.Token))
                yield return draw.Wrong("it would bring cats before their chapter; name the token.");
            var (least, most) = ((long?)draw["_possible"]?["MinAmount"] ?? 0, (long?)draw["_possible"]?["MaxAmount"] ?? 0);
            if (most < 1 || least > most) yield return draw.Wrong($"from {least} to {most} is no amount.");
        }
        foreach (var reward in contents.Design.All<Reward>())
            if (reward.Number("_possibleAmount") > 0 != reward.Many("_possible").Count > 0)
                yield return reward.Wrong("_possibleAmount and _possible belong together.");
    }
}
