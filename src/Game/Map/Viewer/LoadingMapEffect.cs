namespace Skelmoor;

/// <summary>The map's entry effect: a hole opens in the black, and the camera zooms in through it.</summary>
public sealed class LoadingMapEffect : PatternGraphic
{
    /// <summary>By how much the camera's initial zoom is reduced, from 0 to 1.</summary>
    const float ZoomReduction = 0.3f;

    const float ZoomSeconds = 1.3f, MaskSeconds = 0.9f;

    /// <summary>The width of the soft edge. Like the hole's radius, in units of half the screen's diagonal.</summary>
    const float SoftEdge = 0.35f;

    const string Code = """
        uniform vec2 _Rim;
        vec4 paint() { return tint * smoothstep(_Rim.x, _Rim.y, length(at)); }
        """;

    readonly Material mask = Materials.CreatePattern(Code);

    /// <summary>The distance from the middle at which the soft edge is half transparent.</summary>
    float holeRadius;

    protected override Material DefaultMaterial => mask;

    protected override Bounds GetCoordinates(in Bounds area) => Bounds.FromCenter(default, 2 * Vector2.Normalize(area.Size));

    public void StartEffect(Camera camera, Action onComplete)
    {
        var map = MapController.Instance;
        map.MenuManager.CanBlur = false;
        Color = Color.Black;
        // a tap during an arrival has to reach the map, which then ends the arrival before it handles the tap
        IsRaycastTarget = map.MapLoader.IsShowUnlockablesFinished;
        SetRadius(0);
        SetZoomFactor(1 - ZoomReduction);
        SoundManager.TryPlayOn<SoundsMap>(it => it.EnterTheMap());
        FpsManager.Instance.PushHighFps(nameof(LoadingMapEffect));

        new Sequence()
            .Insert(0, Tweener.FromTo(1 - ZoomReduction, 1, SetZoomFactor, ZoomSeconds).WithEase(Ease.InOutQuad))
            .Insert(0, Tweener.FromTo(0, 1 + SoftEdge, SetRadius, MaskSeconds).WithEase(Ease.InOutQuad)
                .OnComplete(() => Enabled = false))
            .LinkedTo(Object)
            .OnComplete(() =>
            {
                map.MenuManager.CanBlur = true;
                onComplete();
                Object.Destroy();
            });

        // reads the map's zoom each time, because the player may change it meanwhile
        void SetZoomFactor(float factor) => camera.Zoom = map.MapScaleFactor * factor;
    }

    void SetRadius(float radius)
    {
        holeRadius = radius - SoftEdge / 2;
        mask.Set("_Rim", new Vector2(radius - SoftEdge, radius));
    }

    /// <summary>Whether the screen is still black at this point, so that a tap can't be meant for what is behind it.</summary>
    protected override bool Contains(Vector2 world)
    {
        float halfDiagonal = Vector2.Distance(Rect.GetWorldCenter(), Rect.ToWorld(Vector2.One));
        return Vector2.Distance(Rect.GetWorldCenter(), world) > holeRadius * halfDiagonal;
    }

    protected override void OnDestroy() => FpsManager.Instance.PopFps(nameof(LoadingMapEffect));
}
