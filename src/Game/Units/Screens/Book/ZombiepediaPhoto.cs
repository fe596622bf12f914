namespace Skelmoor;

/// <summary>
/// Creates photos of enemies from the enemy's figure and a landmark of the set where it first appears, so no pictures have to be drawn.
/// </summary>
static class ZombiepediaPhoto
{
    const float Border = 5;

    /// <summary>The height of the feet, as a share of the picture.</summary>
    const float GroundHeight = 0.1f;

    /// <summary>The scale of most figures, in a picture of height 1.</summary>
    const float NormalScale = 0.0255f;

    /// <summary>The maximum share of the picture's height and width for large figures.</summary>
    const float MaxHeight = 0.9f, MaxWidth = 0.94f;

    /// <summary>The evening tint over the landmark.</summary>
    static readonly Color duskTint = Color.FromHex("4c3a55");

    /// <summary>Adds a photo centred on (x, y).</summary>
    /// <param name="isKnown">whether more than the outline is visible</param>
    /// <param name="variant">the variant of the enemy's appearance</param>
    public static SceneObject AddPhoto(
        this SceneObject parent, CreatureType type, TextAnchor anchor, float x, float y,
        Vector2 size, float angle, bool isKnown = true, int variant = 0)
    {
        var photo = parent.AddImage("book/photo", anchor, x, y, size.X, size.Y);
        photo.Rect.Pivot = new Vector2(0.5f);
        photo.Object.Angle = angle;

        var view = photo.Object.AddStretched("view", new Padding(Border, Border, Border + 1.5f, Border + 2)).Object;
        AddScene(view, new SkinnedCreature(type, variant), size - new Vector2(2 * Border), isKnown);

        if (!isKnown)
            view.AddBold("?", TextAnchor.MiddleCenter, 0, -2, size: 44);

        // Covers the picture's edge, which is jagged when tilted.
        view.AddStretched("rim", new Padding(-1.75f)).Object.Add(new Image { Sprite = Assets.GetSprite("book/photo-rim") });
        photo.Object.AddIcon("book/tape", TextAnchor.UpperCenter, 0, -1).Object.Angle = -2 * angle;
        return photo.Object;
    }

    static void AddScene(SceneObject view, SkinnedCreature unit, Vector2 size, bool isKnown)
    {
        view.Add(new Image { Sprite = Assets.GetSprite("stage/part0") });

        // The landmark is left of the centre, but not beyond the picture's edge.
        float landmarkWidth = 0.72f * size.Y;
        float landmarkX = Math.Max(-0.25f * size.X, (landmarkWidth - size.X) / 2);
        var landmarkSprite = RewardResources.GetSetBackground(ZombiepediaManager.Instance.GetFirstSet(unit.CreatureType));

        // The landmark begins below the horizon, because the road hides the ground on which it stands.
        float horizon = 2 * GroundHeight * size.Y;
        var landmark = view.AddFittedImage(landmarkSprite, TextAnchor.LowerCenter, landmarkX, horizon + 0.16f * size.Y, landmarkWidth);
        landmark.Mix = duskTint.WithAlpha(0.4f);

        var road = view.AddStretched("road");
        road.AnchorMax = new Vector2(1, 2 * GroundHeight);
        road.Object.Add(new ImageWithoutTexture { Color = Color.FromHex("57505a") });

        var body = view.AddRect("figure", TextAnchor.LowerCenter, 0, 0, 0, 0);
        body.Object.Add(new Animator { Figure = Portrait.GetFigure(unit) });

        var figure = body.Object.Add<FigureRenderer>();
        if (!isKnown)
            figure.Mix = Color.FromHex("1d1720");

        var bounds = figure.Measure();
        float fittingScale = Math.Min(MaxHeight * size.Y / bounds.Height, MaxWidth * size.X / bounds.Width);
        float scale = Math.Min(size.Y * NormalScale, fittingScale);
        // Enemies face left, as in battle. Figures are drawn facing right.
        body.Object.Scale = new Vector2(-scale, scale);

        // A figure that extends below its feet stands higher, so that the picture's edge doesn't cut it off.
        float feetY = Math.Max(GroundHeight * size.Y, 2 - bounds.Bottom * scale);
        body.AnchoredPosition = new Vector2(bounds.Center.X * scale, feetY);
    }
}
