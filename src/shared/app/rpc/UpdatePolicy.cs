/*
 * Numbers three policies so that an unset value means Soft, not None.
 */
namespace Shared.App.Rpc;

public enum UpdatePolicy
{
    None = -1,
    Soft = 0,
    Hard = 1,
}
