using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shows a person getting on the bus: visible through the door for a moment, then hidden by its frame.</summary>
static class Doorway
{
    const float HopSeconds = 0.13f, HopHeight = 4, InsideSeconds = 0.15f;

    /// <summary>Height of the sill over the front edge of the road.</summary>
    const float SillY = 39.5f;

    /// <summary>How far a body moves behind the frame, so that nothing sticks out.</summary>
    const float InsideOffset = 44;

    /// <summary>Moves a body through the door until it is hidden, in fixed steps. The caller removes it afterwards.</summary>
    /// <param name="body">on the road, in front of the door</param>
    public static IEnumerator<float> CoStepIn(SceneObject body, FigureRenderer picture, float doorX)
    {
        var roadPosition = body.WorldPosition;
        float sillHeight = SillY - ApplySpriteOffsetY.Get(roadPosition.Z);
        double start = Clock.Fixed;
        while (Clock.Fixed < start + HopSeconds)
        {
            float progress = (float)(Clock.Fixed - start) / HopSeconds;
            picture.Opening = DoorwayMask.GetVisibleArea(doorX, DoorwayMask.MaxOverhang * (1 - progress));

            float height = progress * sillHeight + MathF.Sin(progress * MathF.PI) * HopHeight;
            body.WorldPosition = roadPosition + new Vector3(0, height, 0);
            yield return Timing.WaitForFrame;
        }

        picture.Opening = DoorwayMask.GetVisibleArea(doorX);
        start = Clock.Fixed;
        while (Clock.Fixed < start + InsideSeconds)
        {
            float progress = (float)(Clock.Fixed - start) / InsideSeconds;
            body.WorldPosition = roadPosition + new Vector3(-InsideOffset * progress, sillHeight, 0);
            yield return Timing.WaitForFrame;
        }
    }
}
