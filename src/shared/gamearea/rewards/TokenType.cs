namespace Shared.GameArea.Rewards;

[Flags]
public enum TokenType
{
    Unknown = 0,
    Exist = 1,
    Unlocked = 2,
    Locked = 4,
}
