namespace Skelmoor;

/// <summary>
/// Parses enum members by their exact names, as used in content files. The standard parser would also accept numbers and lists.
/// </summary>
public static class EnumUtils
{
    public static bool TryParse<T>(string text, out T member) where T : struct, Enum =>
        Enum.TryParse(text, out member) && Enum.GetNames<T>().Contains(text.Trim());

    /// <summary>Parses a member from a save or a service's response, which may also contain its number.</summary>
    public static bool TryParseStored<T>(string? text, out T member, bool ignoreCase = false) where T : struct, Enum =>
        Enum.TryParse(text, ignoreCase, out member) && Enum.IsDefined(member) && !text.Contains(',');

    /// <exception cref="FormatException">there is no such member</exception>
    public static T Parse<T>(string text) where T : struct, Enum =>
        TryParse(text, out T member) ? member : throw new FormatException($"there is no {typeof(T).Name} \"{text}\"");
}
