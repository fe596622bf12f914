using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>Pictures that belong together and are known by their names, without the folder.</summary>
public class SpriteHolder(IReadOnlyList<Sprite> sprites)
{
    /// <summary>All pictures of a folder, in the order of their names.</summary>
    public static SpriteHolder Of(string folder) => new(Assets.SpritesOf(folder));

    public int Count => sprites.Count;

    /// <summary>None beyond the last one.</summary>
    public Sprite? this[int index] => index < Count ? sprites[index] : null;

    public bool TryGetSprite(string spriteName, [NotNullWhen(true)] out Sprite? sprite)
    {
        sprite = null;
        for (int i = 0; i < Count && sprite == null; i++)
            sprite = NameOf(sprites[i]).SequenceEqual(spriteName) ? sprites[i] : null;
        return sprite != null;
    }

    static ReadOnlySpan<char> NameOf(Sprite sprite) => sprite.Name.AsSpan(sprite.Name.LastIndexOf('/') + 1);

    public Sprite? GetSprite(string spriteName)
    {
        if (!TryGetSprite(spriteName, out var sprite))
            Log.Error("Sprite not found: " + spriteName);
        return sprite;
    }

    public Sprite? GetSprite(string format, params object[] args) => GetSprite(string.Format(format, args));

    public Sprite? GetRandomSprite() => Count == 0 ? null : sprites[Luck.Shared.Next(Count)];
}
