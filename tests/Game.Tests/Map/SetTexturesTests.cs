namespace Skelmoor.Tests;

/// <summary>
/// Checks that each set has all its pictures. A missing one is silently replaced by that of the first set, so no other test notices.
/// </summary>
public sealed class SetTexturesTests : WatchedBattleTest
{
    static readonly string[] ofABattle =
        ["part0", "part1", "part2", "road", "bg1", "bg2", "bg3", "fg1", "fg2",
            "fg3", "barricade-whole", "barricade-damaged", "barricade-broken"];

    [Fact]
    public void Every_later_set_has_its_own_picture_for_all_that_its_map_and_its_battles_show()
    {
        foreach (int set in SetManager.AllVisibleSetsIds.Skip(1))
        {
            Assert.All(SetLayout.Load(set).Tiles, tile => Assert.StartsWith($"set{set}-map/", TileSprites.Get(set, tile.TileId)!.Name));
            Assert.All(ofABattle, name => Assert.StartsWith($"set{set}/", new SetBattleResourcesAsset(set).Find(name)!.Name));
        }
    }
}
