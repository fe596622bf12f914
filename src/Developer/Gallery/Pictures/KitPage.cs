/*
 * Lays out the sprites of one folder in lines, like words in a text, each with its name below. All
 * the work happens in UpdateLayout, because the line width depends on the proportions of the
 * window. The camera then zooms to the VisibleArea that the layout sets.
 */
namespace Skelmoor.Debugging;

/// <summary>The pictures in one folder of the kit, with their names.</summary>
sealed class KitPage(string folder) : GalleryPage
{
    const float Gap = 10;
    const float NameHeight = 14;

    public static readonly string[] Folders =
        ["ui", "icons", "abilities", "items", "lessons", "bus", "stage", "map", "rewards", "lights", "paints", "skinoffers"];

    public static IEnumerable<NamedPage> Pages => CreatePages("kit", Folders, folder => new KitPage(folder));

    public override double ScreenshotDelaySeconds => 0;

    public override void UpdateLayout()
    {
        // This runs again at each resize, so the previous pictures and labels must go first.
        Root.DestroyChildren();

        // Sorting by height puts pictures of similar height in the same line, which wastes less
        // space.
        var pictures = Assets.Sprites.Where(sprite => sprite.Name.StartsWith(folder + "/")).OrderBy(sprite => sprite.Size.Y).ToArray();
        // An area of 80,000 on a screen twice as wide as high gives a width of 400, or 440 with
        // the extra tenth.
        float area = pictures.Sum(sprite => (sprite.Size.X + Gap) * (sprite.Size.Y + Gap + NameHeight));
        // roughly the proportions of the screen, with some space for the ends of the lines
        float screenlikeWidth = MathF.Sqrt(area * Screen.Width / Screen.Height) * 1.1f;
        // Lets the widest picture fit on a line with its margins. The folder can't be empty, as
        // Max throws without elements.
        float minWidth = pictures.Max(sprite => sprite.Size.X) + 2 * Gap;
        float width = MathF.Max(screenlikeWidth, minWidth);

        float x = Gap, y = 0, lineHeight = 0;
        foreach (var picture in pictures)
        {
            // A picture 16 wide still takes 40, which leaves its name up to 48.
            float cellWidth = MathF.Max(picture.Size.X, 40);
            // The first picture of a line never wraps, so no line stays empty.
            if (x > Gap && x + cellWidth > width)
            {
                x = Gap;
                y = y - lineHeight - Gap - NameHeight;
                lineHeight = 0;
            }

            lineHeight = MathF.Max(lineHeight, picture.Size.Y);

            // y is the top of the line and falls from line to line; adding the pivot puts the
            // picture's upper left corner at (x, y).
            var position = new Vector3(x + picture.Pivot.X, y - picture.Size.Y + picture.Pivot.Y, 0);
            new SceneObject(picture.Name, Root) { Position = position }.Add(new SpriteRenderer { Sprite = picture });
            AddLabel(picture.Name[(folder.Length + 1)..], x, y - picture.Size.Y - 10, cellWidth + Gap - 2);
            x += cellWidth + Gap;
        }

        VisibleArea = new Bounds(0, y - lineHeight - Gap - NameHeight, width, Gap);
    }
}
