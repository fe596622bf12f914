namespace Skelmoor;

/// <summary>
/// Finds the battle pictures of one set of missions: first in its own folder, such as "set2/road", then among the common ones, then by the
/// full name.
/// </summary>
public sealed record SetBattleResourcesAsset(int SetId)
{
    public static SetBattleResourcesAsset First { get; } = new(1);

    public Sprite? Find(string key) =>
        Assets.TryGetSprite($"set{SetId}/{key}", out var sprite)
        || Assets.TryGetSprite($"set{First.SetId}/{key}", out sprite)
        || Assets.TryGetSprite("stage/" + key, out sprite)
        || Assets.TryGetSprite(key, out sprite)
            ? sprite
            : null;
}
