using Game.Managers;
using Shared.IAP;

namespace Game.UI.Shop;

/// <summary>Whether a pack is still on offer. It can be asked in every frame, as it checks again only after a command.</summary>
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
