namespace Skelmoor;

/// <summary>A pulsing band of light along the screen edges, shown while a bonus is active.</summary>
public sealed class ScreenGlow : Graphic
{
    /// <summary>Lowest and highest opacity of the pulsing light.</summary>
    const float Dark = 0.1f, Bright = 0.2f;

    Tweener? pulse;

    public ScreenGlow() => IsRaycastTarget = false;

    /// <summary>Width of the band.</summary>
    public float BandWidth { get; set; } = 20;

    public void SetActive(bool isActive, Color color)
    {
        if (isActive)
            Color = color.WithAlpha(Dark);

        Object.Active = isActive;
    }

    protected override void OnEnable() => pulse = this.TweenAlpha(Bright, seconds: 1).WithYoyo();

    protected override void OnDisable() => TweenUtils.KillAndNull(ref pulse);

    protected override void Draw(SpriteBatch batch)
    {
        var outer = Rect.Bounds;
        var inner = new Bounds(outer.Left + BandWidth, outer.Bottom + BandWidth, outer.Right - BandWidth, outer.Top - BandWidth);
        Span<Vector2> outerCorners = stackalloc Vector2[5];
        Span<Vector2> innerCorners = stackalloc Vector2[5];
        GetCorners(outer, outerCorners);
        GetCorners(inner, innerCorners);

        uint light = Color.Premultiplied;
        for (int side = 0; side < 4; side++)
        {
            int next = side + 1;
            batch.Fill((outerCorners[side], light), (innerCorners[side], 0), (innerCorners[next], 0), (outerCorners[next], light));
        }
    }

    /// <summary>Writes the area's corners in the world, in order round it and back to the first.</summary>
    void GetCorners(in Bounds area, Span<Vector2> corners)
    {
        corners[0] = Vector2.Transform(new Vector2(area.Left, area.Bottom), Object.World);
        corners[1] = Vector2.Transform(new Vector2(area.Left, area.Top), Object.World);
        corners[2] = Vector2.Transform(new Vector2(area.Right, area.Top), Object.World);
        corners[3] = Vector2.Transform(new Vector2(area.Right, area.Bottom), Object.World);
        corners[4] = corners[0];
    }
}
