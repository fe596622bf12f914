namespace Skelmoor.Tests;

/// <summary>The game's own content, as it lies beside the program.</summary>
public sealed class BakedContentTests : EngineTest
{
    public BakedContentTests() => Assets.Load();

    [Fact]
    public void A_sprite_knows_its_size_and_edges_and_a_missing_one_is_logged_once()
    {
        var window = Assets.RequireSprite("ui/window");
        Assert.Equal(new(64, 64), window.Size);
        Assert.Equal((15, 15, 15, 15), window.Slice);
        Assert.Equal([94f, 18f], Assets.RequireSprite("bus/door-1").Notes["at"]);

        Assert.Null(Assets.GetSprite("ui/widow"));
        Assert.Null(Assets.GetSprite("ui/widow"));
        Assert.Equal(["Sprite not found: ui/widow"], Lines);
    }

    /// <summary>A club is carried in a way of its own, and its critical blow takes longer by the same share as everybody's.</summary>
    [Fact]
    public void A_units_row_sets_the_speed_of_its_strike_clip()
    {
        var baked = BakedFiles.ReadFigures(Assets.ReadBytes(BakedFiles.Figures));
        var waller = baked.Figures.Single(figure => figure.Name == "h_builder").States;
        Assert.Equal("human/Melee.club", baked.Clips[waller["Melee"].Clip].Name);
        Assert.Equal("human/Death.club", baked.Clips[waller["Death"].Clip].Name);
        Assert.Equal(waller["Melee"].Seconds * 1.2f, waller["MeleeCritical"].Seconds, 0.001f);
        Assert.False(waller.ContainsKey("Fire"));
    }

    /// <summary>A figure whose clothes fall in their own way would otherwise end in another pose than the one in which it lies.</summary>
    [Fact]
    public void Who_falls_in_a_way_of_his_own_has_no_common_second_one()
    {
        var baked = BakedFiles.ReadFigures(Assets.ReadBytes(BakedFiles.Figures));
        string? StyleOf(BakedFigure figure, string state) =>
            figure.States.TryGetValue(state, out var found) ? baked.Clips[found.Clip].Name.Split('.').ElementAtOrDefault(1) ?? "" : null;
        var seconds = baked.Figures.Where(it => StyleOf(it, "Death2") != null).ToList();
        Assert.Contains(seconds, static it => it.Name == "h_builder");
        Assert.DoesNotContain(seconds, static it => it.Name == "z_skeleton");
        Assert.All(seconds, it => Assert.Equal(StyleOf(it, "Death"), StyleOf(it, "Death2")));
    }
}
