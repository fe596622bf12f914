namespace Skelmoor.Tests;

/// <summary>
/// Checks that each set has all its pictures. A missing one is silently replaced by that of the first set, so no other test notices.
/// </summary>
public sealed class SetTexturesTests : WatchedBattleTest
{
    static readonly string[] battlePictures =
        ["part0", "part1", "part2", "road", "bg1", "bg2", "bg3", "fg1", "fg2",
            "fg3", "barricade-whole", "barricade-damaged", "barricade-broken"];

    [Fact]
    public void Every_set_after_the_first_has_its_own_pictures_for_the_map_and_for_battles()
    {
        foreach (int set in SetManager.AllVisibleSetsIds.Skip(1))
        {
            Assert.All(SetLayout.Load(set).Tiles, tile => Assert.StartsWith($"set{set}-map/", TileSprites.Get(set, tile.TileId)!.Name));
            Assert.All(battlePictures, name => Assert.StartsWith($"set{set}/", new SetBattleResourcesAsset(set).Find(name)!.Name));
        }
    }
}
