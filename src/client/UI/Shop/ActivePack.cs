using Game.Managers;
using Shared.IAP;

namespace Game.UI.Shop;

/// <summary>
/// Says whether a pack is still on offer. Can be asked in every frame, because the answer is cached until the next command.
/// </summary>
public sealed class ActivePack(IAPData model)
{
    private long _lookedAfter = -1;

    public bool IsOnOffer
    {
        get
        {
            var area = GameManager.GameArea;
            if (_lookedAfter != area.LastSequenceNumber) field = area.PurchaseManager.ActivePacks.Contains(model);
            _lookedAfter = area.LastSequenceNumber;
            return field;
        }
    }
}
