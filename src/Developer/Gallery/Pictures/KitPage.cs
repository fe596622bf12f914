namespace Skelmoor.Debugging;

/// <summary>The pictures of one folder of the kit, each with its name.</summary>
sealed class KitPage(string folder) : GalleryPage
{
    const float Gap = 10;
    const float NameHeight = 14;

    public static readonly string[] Folders =
        ["ui", "icons", "abilities", "items", "lessons", "bus", "stage", "map", "rewards", "lights", "paints", "skinoffers"];

    public static IEnumerable<NamedPage> Pages => Family("kit", Folders, folder => new KitPage(folder));

    public override double SecondsBeforeShot => 0;

    public override void LayOut()
    {
        Root.DestroyChildren();
        var pictures = Assets.Sprites.Where(sprite => sprite.Name.StartsWith(folder + "/")).OrderBy(sprite => sprite.Size.Y).ToArray();
        // Lines as long as the area would be wide if it had the shape of the screen.
        float area = pictures.Sum(sprite => (sprite.Size.X + Gap) * (sprite.Size.Y + Gap + NameHeight));
        float width = MathF.Max(MathF.Sqrt(area * Screen.Width / Screen.Height) * 1.1f, pictures.Max(sprite => sprite.Size.X) + 2 * Gap);
        float x = Gap, y = 0, line = 0;
        foreach (var picture in pictures)
        {
            float wide = MathF.Max(picture.Size.X, 40);
            if (x > Gap && x + wide > width)
                (x, y, line) = (Gap, y - line - Gap - NameHeight, 0);
            line = MathF.Max(line, picture.Size.Y);
            var place = new SceneObject(picture.Name,
                Root) { Position = new Vector3(x + picture.Pivot.X, y - picture.Size.Y + picture.Pivot.Y, 0) };
            place.Add(new SpriteRenderer { Sprite = picture });
            AddLabel(picture.Name[(folder.Length + 1)..], x, y - picture.Size.Y - 10, wide + Gap - 2);
            x += wide + Gap;
        }
        Subject = new Area(0, y - line - Gap - NameHeight, width, Gap);
    }
}
