using System.Text.RegularExpressions;

namespace Skelmoor;

/// <summary>
/// Frees the textures of sets in folders such as "set2" and "set2-map". They are large, so only those of the player's set stay loaded.
/// </summary>
public static partial class TexturesBySet
{
    [GeneratedRegex(@"^set(\d+)(-map)?/")]
    private static partial Regex FolderPattern { get; }

    /// <summary>Releases the textures of all other sets. They are reloaded if drawn again.</summary>
    public static void KeepOnly(int setId)
    {
        foreach (var sprite in Assets.Sprites)
        {
            if (FolderPattern.Match(sprite.Name) is { Success: true } folder && folder.Groups[1].Value != $"{setId}")
                sprite.Texture.Release();
        }
    }
}
