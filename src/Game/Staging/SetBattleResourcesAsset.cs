namespace Skelmoor;

/// <summary>
/// Finds the battle pictures of one set of missions: those in its own folder, such as "set2/road", then the common ones, then one named in
/// full.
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
