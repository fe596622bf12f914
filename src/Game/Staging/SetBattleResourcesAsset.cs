namespace Skelmoor;

/// <summary>The pictures of one set of missions. Its own are named like "set2-road"; the rest it shares with the first set.</summary>
public sealed record SetBattleResourcesAsset(int SetId)
{
    public static SetBattleResourcesAsset First { get; } = new(1);

    /// <returns>none if nobody has drawn it</returns>
    public Sprite? FindParallax(string key) =>
        Assets.TryGetSprite($"stage/set{SetId}-{key}", out var sprite) || Assets.TryGetSprite("stage/" + key, out sprite) ? sprite : null;
}
