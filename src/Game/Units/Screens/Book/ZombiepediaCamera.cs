namespace Skelmoor;

/// <summary>Renders pages off-screen for the turning leaf, because only a picture can be bent.</summary>
sealed class ZombiepediaCamera : Component
{
    /// <summary>The last pictures of a left and of a right page.</summary>
    readonly RenderTarget?[] renderTargets = new RenderTarget?[2];

    Camera camera = null!;
    SceneObject contentHolder = null!;

    protected override void OnCreate()
    {
        camera = Object.Add(new Camera { Enabled = false, Background = Color.Clear, Layers = 1 << SceneLayers.Offscreen });
        contentHolder = new SceneObject("content", Object) { Layer = SceneLayers.Offscreen };
        contentHolder.Add(new Canvas { IsWorldSpace = true, Camera = camera });
    }

    /// <summary>Returns a picture of the page, valid until the next page on that side is rendered.</summary>
    public Sprite RenderPage(int pageIndex)
    {
        camera.Zoom = ScreenUtils.GetZoomForHUD();
        var size = ZombiepediaPage.Size * camera.Zoom;
        ref var target = ref renderTargets[pageIndex % 2];
        if (target?.Width != (int)size.X)
        {
            target?.Release();
            target = new RenderTarget("book page", (int)size.X, (int)size.Y, camera.Zoom);
        }

        ZombiepediaPage.Add(contentHolder, pageIndex);
        Canvas.UpdateLayouts();
        camera.Render(target);
        contentHolder.DestroyChildren();

        return target.Sprite;
    }

    protected override void OnDestroy() => Array.ForEach(renderTargets, picture => picture?.Release());
}
