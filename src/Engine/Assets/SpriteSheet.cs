/*
 * Makes one texture per page and shares it among the sprites on that page. Read is an iterator:
 * nothing happens until it is enumerated, and enumerating it again would create new textures and
 * sprites, so go through it once, as Assets.Load does.
 */
namespace Skelmoor.Engine;

/// <summary>Creates the sprites for the pictures on baked pages.</summary>
static class SpriteSheet
{
    /// <summary>
    /// Shared by the sprites without metadata, so nothing may be added to it.
    /// </summary>
    static readonly Dictionary<string, float[]> noMetadata = [];

    /// <param name="readTexels">called when a page is first drawn</param>
    public static IEnumerable<Sprite> Read(BakedPictures baked, Func<BakedPage, byte[]> readTexels)
    {
        var textures = Array.ConvertAll(baked.Pages, page =>
            new Texture(page.Name, page.Width, page.Height) { ReadTexels = () => readTexels(page) });

        foreach (var picture in baked.Pictures)
        {
            // Only exactly four numbers give a slice; a missing entry or another count leaves
            // Slice null.
            float[]? slice = picture.Metadata?.GetValueOrDefault("slice");
            yield return new Sprite
            {
                Name = picture.Name,
                Texture = textures[picture.Page],
                TextureArea = (picture.X, picture.Y, picture.Width, picture.Height),
                Size = new Vector2(picture.Width, picture.Height) / Texture.TexelsPerUnit,
                Pivot = new Vector2(picture.PivotX, picture.PivotY),
                Slice = slice is [var left, var top, var right, var bottom] ? (left, top, right, bottom) : null,
                Metadata = picture.Metadata ?? noMetadata,
                Columns = Array.ConvertAll(picture.Columns, column => ToUnits(column, picture.Height)),
            };
        }
    }

    /// <summary>
    /// Flips the vertical axis: columns count down from the top, the result counts up from the
    /// lower edge. In a picture 10 texels high, Top 2 and Bottom 9 become 8 and 1 before scaling.
    /// </summary>
    static Bounds ToUnits(BakedColumn column, int pictureHeight)
    {
        const float unitsPerTexel = 1f / Texture.TexelsPerUnit;
        return new Bounds(
            column.Left * unitsPerTexel,
            (pictureHeight - column.Bottom) * unitsPerTexel,
            column.Right * unitsPerTexel,
            (pictureHeight - column.Top) * unitsPerTexel);
    }
}
