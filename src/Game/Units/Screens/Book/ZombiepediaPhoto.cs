namespace Skelmoor;

/// <summary>Puts up a snapshot of an enemy, taped on. It is the enemy's own figure, so it needs no picture and never goes stale.</summary>
static class ZombiepediaPhoto
{
    const float Border = 5, Ground = 0.13f, Largest = 0.017f;

    /// <summary>By its middle.</summary>
    /// <param name="type">none leaves it dark, with a question mark</param>
    public static SceneObject AddPhoto(this SceneObject parent, CreatureType type, TextAnchor side, float x, float y, Vector2 size, float angle)
    {
        var photo = parent.AddImage("book/photo", side, x, y, size.X, size.Y);
        (photo.Rect.Pivot, photo.Object.Angle) = (new Vector2(0.5f), angle);
        var view = photo.Object.AddStretched("view", new Padding(Border, Border, Border + 1.5f, Border + 2)).Object;
        if (type == CreatureType.None)
        {
            view.Add(new ImageWithoutTexture { Color = Color.FromHex("d9c196") });
            view.AddBold("?", 60, TextAnchor.MiddleCenter, 0, 0, TextColorPalette.OnPaper);
        }
        else
        {
            AddScene(view, type, size);
        }
        // It covers the picture's edge, which is jagged when it is tilted.
        view.AddStretched("rim", new Padding(-1.75f)).Object.Add(new Image { Sprite = Assets.GetSprite("book/photo-rim") });
        photo.Object.AddIcon("book/tape", TextAnchor.UpperCenter, 0, -1).Object.Angle = -2 * angle;
        return photo.Object;
    }

    static void AddScene(SceneObject view, CreatureType type, Vector2 size)
    {
        view.Add(new Image { Sprite = Assets.GetSprite("stage/part0") });
        var road = view.AddStretched("road");
        road.AnchorMax = new Vector2(1, 2 * Ground);
        road.Object.Add(new ImageWithoutTexture { Color = Color.FromHex("57505a") });
        var figure = Figures.Get(type.ToString());
        var room = size - new Vector2(4 * Border);
        float scale = Math.Min(room.Y * Largest, Math.Min(room.Y * 0.88f / figure.BarHeight, room.X / (3.4f * Math.Max(figure.Radius, 1))));
        var body = view.AddRect("figure", TextAnchor.LowerCenter, 0, room.Y * Ground, 0, 0).Object;
        body.Scale = new Vector2(-scale, scale);
        body.Add(new Animator { Figure = figure });
        body.Add<FigureRenderer>();
    }
}
