namespace Skelmoor;

/// <summary>Members of an enum as content writes them: by their exact names. The library would also take numbers and lists.</summary>
public static class EnumNames
{
    public static bool TryParse<T>(string text, out T member) where T : struct, Enum =>
        Enum.TryParse(text, out member) && Enum.GetNames<T>().Contains(text.Trim());

    /// <summary>The same in saves and in answers of a service, which may also hold a member's number.</summary>
    public static bool TryParseStored<T>(string? text, out T member, bool ignoreCase = false) where T : struct, Enum =>
        Enum.TryParse(text, ignoreCase, out member) && Enum.IsDefined(member) && !text.Contains(',');

    /// <exception cref="FormatException">there is no such member</exception>
    public static T Parse<T>(string text) where T : struct, Enum =>
        TryParse(text, out T member) ? member : throw new FormatException($"there is no {typeof(T).Name} \"{text}\"");
}
