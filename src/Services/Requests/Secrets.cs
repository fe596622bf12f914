using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Skelmoor.Services;

/// <summary>
/// Creates and compares passwords and proofs, and masks them in logged requests and answers, even if the JSON is truncated.
/// </summary>
public static partial class Secrets
{
    const string Hidden = "***";

    /// <summary>The name of a secret member, up to its value.</summary>
    [GeneratedRegex("""
        "(Pass|Auth|Signature|Sig|Salt|Slt|Token)"\s*:\s*
        """, RegexOptions.IgnoreCase)]
    private static partial Regex SecretMember { get; }

    /// <summary>Returns a new random secret in Base64.</summary>
    public static string Create() => Convert.ToBase64String(RandomNumberGenerator.GetBytes(24));

    /// <summary>Returns the hash that a service stores instead of a secret. It needs no salt, because secrets are random.</summary>
    public static string Hash(string secret) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    public static bool AreEqual(string? given, string known) =>
        given != null && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given), Encoding.UTF8.GetBytes(known));

    /// <summary>Replaces the values of secret JSON members, such as "Token", with asterisks.</summary>
    public static string Mask(string text)
    {
        var masked = new StringBuilder();
        int copiedLength = 0;
        for (var member = SecretMember.Match(text); member.Success; member = SecretMember.Match(text, copiedLength))
        {
            int valueStart = member.Index + member.Length;
            masked.Append(text, copiedLength, valueStart - copiedLength).Append(Hidden);
            copiedLength = FindValueEnd(text, valueStart);
        }

        return masked.Append(text, copiedLength, text.Length - copiedLength).ToString();
    }

    /// <summary>Returns the index after the JSON value that starts here, or the text's end if the value is truncated.</summary>
    static int FindValueEnd(string text, int at)
    {
        int depth = 0;
        for (; at < text.Length; at++)
        {
            char firstLetter = text[at];
            // The end of a number or a word.
            if (depth == 0 && (firstLetter is ',' or '}' or ']'))
                return at;

            // Moves to the closing quote, so that the string's contents don't count.
            if (firstLetter == '"')
                at = FindStringEnd(text, at);
            else if (firstLetter is '{' or '[')
                depth++;
            else if (firstLetter is '}' or ']')
                depth--;

            // The end of a string, an object or a list.
            if (depth == 0 && (firstLetter is '"' or '}' or ']'))
                return Math.Min(at + 1, text.Length);
        }

        // A text that was cut off inside a string may end before the string does.
        return Math.Min(at, text.Length);
    }

    /// <summary>Returns the index of the closing quote.</summary>
    static int FindStringEnd(string text, int at)
    {
        for (at++; at < text.Length && text[at] != '"'; at++)
        {
            if (text[at] == '\\')
                at++;
        }

        return at;
    }
}
