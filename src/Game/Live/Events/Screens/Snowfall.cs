namespace Skelmoor;

static class Snowfall
{
    /// <summary>Horizontal distance between two flakes.</summary>
    const float Spacing = 16;

    /// <summary>Adds falling snow in front of the object's current children.</summary>
    public static SceneObject AddSnow(this SceneObject parent, Vector2 size)
    {
        var snow = parent.AddStretched("snow").Object;
        snow.Add<ClipRect>();

        // The remainders make sizes, heights and speeds look random.
        for (int i = 0; i < size.X / Spacing; i++)
        {
            float flakeSize = 1.5f + i % 3 * 0.7f;
            float x = (i + 0.5f) * Spacing;
            var flake = snow.AddRect("flake", TextAnchor.UpperLeft, x, 4 + i * 37 % 90, flakeSize, flakeSize);
            flake.Object.Angle = 45;
            flake.Object.Add(new ImageWithoutTexture { IsRaycastTarget = false });
            flake.TweenAnchoredY(-size.Y, 4 + i * 7 % 11 * 0.4f).WithEase(Ease.Linear).WithLoops();
        }

        return snow;
    }
}
