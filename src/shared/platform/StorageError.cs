namespace Shared.Platform;

/// <summary>Why a storage refused a request. The numbers are the ones that servers report.</summary>
public enum StorageError
{
    Unknown = -1,
    InternalError = -2,
    AlreadyExists = -3,
    DoesNotExist = -4,
    NegativeInitialValue = -6,
}
