using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>A group of pictures, found by name without the folder.</summary>
public class SpriteHolder(IReadOnlyList<Sprite> sprites)
{
    /// <summary>Returns all pictures of a folder, sorted by name.</summary>
    public static SpriteHolder FromFolder(string folder) => new(Assets.GetSprites(folder));

    public int Count => sprites.Count;

    /// <summary>Returns null if the index is too high.</summary>
    public Sprite? this[int index] => index < Count ? sprites[index] : null;

    public bool TryGetSprite(string spriteName, [NotNullWhen(true)] out Sprite? sprite)
    {
        for (int i = 0; i < Count; i++)
        {
            sprite = sprites[i];
            if (GetName(sprite).SequenceEqual(spriteName))
                return true;
        }

        sprite = null;
        return false;
    }

    static ReadOnlySpan<char> GetName(Sprite sprite) => sprite.Name.AsSpan(sprite.Name.LastIndexOf('/') + 1);

    /// <summary>Returns null for an unknown name, and logs an error.</summary>
    public Sprite? GetSprite(string spriteName)
    {
        if (!TryGetSprite(spriteName, out var sprite))
            Log.Error("Sprite not found: " + spriteName);

        return sprite;
    }

    public Sprite? GetSprite(string format, params object[] args) => GetSprite(string.Format(format, args));

    public Sprite? GetRandomSprite() => Count == 0 ? null : sprites.GetRandomElement();
}
