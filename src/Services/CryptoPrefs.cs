using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// <see cref="Preferences"/> that can't be read or edited by hand: the name is hashed, and the value is encrypted. This keeps nothing
/// secret, because the key is in the settings.
/// </summary>
public static class CryptoPrefs
{
    static byte[] Key => Encoding.UTF8.GetBytes(SettingsFile.GetString("keys.preferences"));

    static byte[] Vector => Convert.FromBase64String(SettingsFile.GetString("keys.preferences.vector"));

    public static bool HasKey(string key) => Preferences.Has(Digest(key));

    public static void SetInt(string key, int val) => SetString(key, val.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string key, float val) => SetString(key, val.ToString(CultureInfo.InvariantCulture));

    public static void SetString(string key, string val)
    {
        using var cipher = CreateCipher();
        byte[] encrypted = cipher.EncryptCbc(Encoding.UTF8.GetBytes(val), Vector, PaddingMode.Zeros);
        Preferences.Set(Digest(key), Convert.ToBase64String(encrypted));
    }

    /// <returns>0, not the default, if the stored value isn't a number</returns>
    public static int GetInt(string key, int defaultValue = 0) => GetNumber(key, defaultValue);

    public static float GetFloat(string key, float defaultValue = 0) => GetNumber(key, defaultValue);

    /// <returns>the default if the item is missing or damaged</returns>
    public static string GetString(string key, string defaultValue = "")
    {
        if (!HasKey(key))
            return defaultValue;

        // Outside the "try", because an invalid key in the settings doesn't mean that the item is damaged.
        using var cipher = CreateCipher();
        var vector = Vector;

        try
        {
            var stored = Convert.FromBase64String(Preferences.GetString(Digest(key)));
            return Encoding.UTF8.GetString(cipher.DecryptCbc(stored, vector, PaddingMode.Zeros)).TrimEnd('\0');
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            Log.Warning($"The preference {key} is damaged and was dropped.");
            DeleteKey(key);
            return defaultValue;
        }
    }

    public static void DeleteKey(string key) => Preferences.Delete(Digest(key));

    public static void DeleteAll() => Preferences.DeleteAll();

    public static void Save() => Preferences.Save();

    static T GetNumber<T>(string key, T defaultValue) where T : struct, IParsable<T>, IFormattable
    {
        string text = GetString(key, defaultValue.ToString(null, CultureInfo.InvariantCulture));
        return T.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : default;
    }

    static string Digest(string key) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(key)));

    static Aes CreateCipher()
    {
        var cipher = Aes.Create();
        cipher.Key = Key;
        return cipher;
    }
}
