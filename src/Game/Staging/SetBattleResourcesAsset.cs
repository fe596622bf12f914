namespace Skelmoor;

/// <summary>
/// Finds the battle pictures of one set of missions: first in its own folder, such as "set2/road", then among the common ones, then by the
/// full name.
/// </summary>
public sealed record SetBattleResourcesAsset(int SetId)
{
    public static SetBattleResourcesAsset First { get; } = new(1);

    public Sprite? Find(string key)
    {
        foreach (string name in (string[])[$"set{SetId}/{key}", $"set{First.SetId}/{key}", "stage/" + key, key])
        {
            if (Assets.TryGetSprite(name, out var sprite))
                return sprite;
        }

        return null;
    }
}
