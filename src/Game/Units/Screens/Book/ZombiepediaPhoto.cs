namespace Skelmoor;

/// <summary>
/// Creates photos of enemies from the enemy's figure and a landmark of the set where it first appears, so no pictures have to be drawn.
/// </summary>
static class ZombiepediaPhoto
{
    const float Border = 5;

    /// <summary>The height of the feet, as a share of the picture.</summary>
    const float Ground = 0.1f;

    /// <summary>The scale of most figures, in a picture of height 1.</summary>
    const float UsualScale = 0.0255f;

    /// <summary>The maximum share of the picture's height and width for large figures.</summary>
    const float MostHeight = 0.9f, MostWidth = 0.94f;

    /// <summary>The evening tint over the landmark.</summary>
    static readonly Color dusk = Color.FromHex("4c3a55");

    /// <summary>Adds a photo centred on (x, y).</summary>
    /// <param name="isKnown">whether more than the outline is visible</param>
    /// <param name="look">the variant of the enemy's appearance</param>
    public static SceneObject AddPhoto(
        this SceneObject parent, CreatureType type, TextAnchor side, float x,
        float y, Vector2 size, float angle, bool isKnown = true, int look = 0)
    {
        var photo = parent.AddImage("book/photo", side, x, y, size.X, size.Y);
        photo.Rect.Pivot = new Vector2(0.5f);
        photo.Object.Angle = angle;
        var view = photo.Object.AddStretched("view", new Padding(Border, Border, Border + 1.5f, Border + 2)).Object;
        AddScene(view, new SkinnedCreature(type, look), size - new Vector2(2 * Border), isKnown);
        if (!isKnown)
            view.AddBold("?", 44, TextAnchor.MiddleCenter, 0, -2);
        // Covers the picture's edge, which is jagged when tilted.
        view.AddStretched("rim", new Padding(-1.75f)).Object.Add(new Image { Sprite = Assets.GetSprite("book/photo-rim") });
        photo.Object.AddIcon("book/tape", TextAnchor.UpperCenter, 0, -1).Object.Angle = -2 * angle;
        return photo.Object;
    }

    static void AddScene(SceneObject view, SkinnedCreature who, Vector2 room, bool isKnown)
    {
        view.Add(new Image { Sprite = Assets.GetSprite("stage/part0") });
        float horizon = 2 * Ground * room.Y;
        // The road hides the ground below the landmark.
        float width = 0.72f * room.Y, left = Math.Max(-0.25f * room.X, (width - room.X) / 2);
        var place = RewardResources.GetSetPicture(ZombiepediaManager.Instance.FirstSetOf(who.CreatureType));
        var landmark = view.AddFitted(place, TextAnchor.LowerCenter, left, horizon + 0.16f * room.Y, width);
        landmark.Mix = dusk.WithAlpha(0.4f);
        var road = view.AddStretched("road");
        road.AnchorMax = new Vector2(1, 2 * Ground);
        road.Object.Add(new ImageWithoutTexture { Color = Color.FromHex("57505a") });
        var body = view.AddRect("figure", TextAnchor.LowerCenter, 0, 0, 0, 0);
        body.Object.Add(new Animator { Figure = Portrait.FigureOf(who) });
        var figure = body.Object.Add<FigureRenderer>();
        if (!isKnown)
            figure.Mix = Color.FromHex("1d1720");
        var taken = figure.Measure();
        float scale = Math.Min(room.Y * UsualScale, Math.Min(MostHeight * room.Y / taken.Height, MostWidth * room.X / taken.Width));
        body.Object.Scale = new Vector2(-scale, scale);
        body.AnchoredPosition = new Vector2(taken.Middle.X * scale, Math.Max(Ground * room.Y, 2 - taken.Bottom * scale));
    }
}
