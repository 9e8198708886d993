using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using Util;

namespace Game.App;

/// <summary>Encrypts texts with a key that only this user of this machine has.</summary>
public sealed class Vault(string keyFile)
{
    public const string FileName = ".key";

    private const int KeySize = 32;
    private const string Mark = "locked:";

    private static int NonceSize => AesGcm.NonceByteSizes.MaxSize;
    private static int TagSize => AesGcm.TagByteSizes.MaxSize;

    public static bool IsLocked(string text) => text.StartsWith(Mark, StringComparison.Ordinal);

    public string Lock(string text)
    {
        var plain = Encoding.UTF8.GetBytes(text);
        var box = new byte[NonceSize + TagSize + plain.Length];
        RandomNumberGenerator.Fill(box.AsSpan(..NonceSize));
        using var aes = new AesGcm(LoadKey(), TagSize);
        aes.Encrypt(box.AsSpan(..NonceSize), plain, box.AsSpan(NonceSize + TagSize), box.AsSpan(NonceSize, TagSize));
        return Mark + Convert.ToBase64String(box);
    }

    /// <returns>False for a text that was locked with another key, or that somebody has changed.</returns>
    public bool TryUnlock(string text, [NotNullWhen(true)] out string? unlocked)
    {
        unlocked = null;
        try
        {
            var box = Convert.FromBase64String(text[Mark.Length..]);
            var plain = new byte[box.Length - NonceSize - TagSize];
            using var aes = new AesGcm(LoadKey(), TagSize);
            aes.Decrypt(box.AsSpan(..NonceSize), box.AsSpan(NonceSize + TagSize), box.AsSpan(NonceSize, TagSize), plain);
            unlocked = Encoding.UTF8.GetString(plain);
            return true;
        }
        catch (Exception e) when (e is CryptographicException or FormatException or OverflowException) { return false; }
    }

    private byte[] LoadKey()
    {
        if (File.Exists(keyFile) && File.ReadAllBytes(keyFile) is { Length: KeySize } known) return known;
        var key = RandomNumberGenerator.GetBytes(KeySize);
        // Write the key to the disk before anything is encrypted with it: if the key is lost, the texts are lost, too.
        AtomicFile.Write(keyFile, stream => stream.Write(key), isPrivate: true);
        return key;
    }
}
