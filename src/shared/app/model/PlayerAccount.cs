/*
 * Lists account providers; ProgressLink adds 45 to the number, so Google gives 46.
 */
namespace Shared.App.Model;

public enum PlayerAccount
{
    Facebook = 0,
    Google = 1,
    Apple = 2,
    Test = 3,
}
