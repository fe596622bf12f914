namespace Skelmoor;

/// <summary>The pictures of green and yellow buttons, and their glow.</summary>
public static class GreenButtonResources
{
    public static Sprite? SpriteGreenButton => Assets.GetSprite("ui/button-green");
    public static Sprite? SpriteGreenButtonDown => Assets.GetSprite("ui/button-green-pressed");
    public static Sprite? SpriteYellowButton => Assets.GetSprite("ui/button-yellow");
    public static Sprite? SpriteYellowButtonDown => Assets.GetSprite("ui/button-yellow-pressed");
    public static Sprite? SpriteGlowGreen => Assets.GetSprite("ui/shine-green");
    public static Sprite? SpriteGlowYellow => Assets.GetSprite("ui/shine-yellow");

    /// <summary>Creates a button's glow. It covers the face without its border and lower edge.</summary>
    public static readonly Template TemplateGlow = new("glow", it =>
    {
        var area = it.Add<Rect>();
        // The stripe's position is measured from the left edge.
        area.Pivot = new Vector2(0, 0.5f);
        area.Stretch(new Padding(4, 3, 4, 7.5f));

        var stripe = new SceneObject("stripe", it).Add<Rect>();
        stripe.AnchorMin = Vector2.Zero;
        stripe.AnchorMax = new Vector2(0, 1);
        stripe.Pivot = new Vector2(1, 0.5f);
        stripe.SizeDelta = new Vector2(24, 0);

        it.Add(new GreenGlow
        {
            MaskGlow = it.Add<ClipRect>(),
            ImageGlow = stripe.Object.Add(new Image { IsRaycastTarget = false }),
        });
    });
}
