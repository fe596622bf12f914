using System.Runtime.InteropServices;

namespace Skelmoor.Tests;

/// <summary>Checks the game's own baked content.</summary>
public sealed class BakedContentTests : EngineTest
{
    public BakedContentTests() => Assets.Load();

    [Fact]
    public void A_sprite_has_its_size_and_edges_and_a_missing_one_is_logged_once()
    {
        var window = Assets.RequireSprite("ui/window");
        Assert.Equal(new(64, 64), window.Size);
        Assert.Equal((15, 15, 15, 15), window.Slice);
        Assert.Equal([94f, 18f], Assets.RequireSprite("bus/door-1").Metadata["at"]);

        Assert.Null(Assets.GetSprite("ui/widow"));
        Assert.Null(Assets.GetSprite("ui/widow"));
        Assert.Equal(["Sprite not found: ui/widow"], Lines);
    }

    /// <summary>Only the columns are drawn.</summary>
    [Fact]
    public void The_columns_of_a_picture_contain_all_that_is_visible()
    {
        var tiles = Assets.Sprites.Where(sprite => sprite.Name.StartsWith("map/tile")).ToList();
        byte[] page = tiles[0].Texture.ReadTexels!();
        Assert.All(tiles, tile =>
        {
            Assert.True(tile.Columns.Length > 1);
            var whole = new Bounds(0, 0, tile.Size.X, tile.Size.Y);
            Assert.Equal(CountVisibleTexels(tile, whole), tile.Columns.Sum(column => CountVisibleTexels(tile, column)));
        });

        int CountVisibleTexels(Sprite tile, Bounds part)
        {
            var texels = MemoryMarshal.Cast<byte, uint>(page);
            var (left, top, _, height) = tile.TextureArea;
            int start = left + (int)(part.Left * Texture.TexelsPerUnit);
            int width = (int)(part.Width * Texture.TexelsPerUnit);
            int count = 0;
            for (int y = (int)(part.Bottom * Texture.TexelsPerUnit); y < part.Top * Texture.TexelsPerUnit; y++)
                count += width - texels.Slice((top + height - 1 - y) * tile.Texture.Width + start, width).Count(0u);

            return count;
        }
    }

    /// <summary>A unit with a club has its own clips. Its critical blow takes 1.2 times as long as a plain one.</summary>
    [Fact]
    public void A_unit_with_a_club_has_its_own_clips_and_a_slower_critical_blow()
    {
        var baked = BakedFiles.ReadFigures(Assets.ReadBytes(BakedFiles.Figures));
        var builder = baked.Figures.Single(figure => figure.Name == "h_builder").States;
        Assert.Equal("human/Melee.club", baked.Clips[builder["Melee"].ClipIndex].Name);
        Assert.Equal("human/Death.club", baked.Clips[builder["Death"].ClipIndex].Name);
        Assert.Equal(builder["Melee"].Seconds * 1.2f, builder["MeleeCritical"].Seconds, 0.001f);
        Assert.False(builder.ContainsKey("Fire"));
    }

    /// <summary>With the common clip, such a figure would end in a different pose from that of its corpse.</summary>
    [Fact]
    public void A_figure_with_its_own_death_clip_does_not_use_the_common_second_one()
    {
        var baked = BakedFiles.ReadFigures(Assets.ReadBytes(BakedFiles.Figures));
        var withSecond = baked.Figures.Where(it => it.States.ContainsKey("Death2")).ToList();
        Assert.Contains(withSecond, it => it.Name == "h_builder");
        Assert.DoesNotContain(withSecond, it => it.Name == "z_skeleton");
        Assert.All(withSecond, it => Assert.Equal(GetStyle(it, "Death"), GetStyle(it, "Death2")));

        // "club" for "human/Death.club"; null for a plain clip
        string? GetStyle(BakedFigure figure, string state) =>
            baked.Clips[figure.States[state].ClipIndex].Name.Split('.').ElementAtOrDefault(1);
    }
}
