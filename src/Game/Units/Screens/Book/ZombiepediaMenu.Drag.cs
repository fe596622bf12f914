namespace Skelmoor;

/// <summary>
/// Turning a page by hand. Its free edge follows the pointer for a quarter of the page's width, then the page flies on at the speed of the
/// drag. As long as the button is held, the page can be dragged back in the same way.
/// </summary>
public sealed partial class ZombiepediaMenu
{
    /// <summary>The distance of the free edge from the spine at which a dragged page flies on, in page widths.</summary>
    const float AutoFlipPos = 0.75f;

    /// <summary>The smallest distance of the free edge from the spine for the first and last page, which can't turn.</summary>
    const float EndPagePos = 0.95f;

    /// <summary>The speed of the free edge when a page flies on, in units per second.</summary>
    const float MinFlipSpeed = 800, MaxFlipSpeed = 10000;

    /// <summary>The speed of a released page, in turns per second.</summary>
    const float FallSpeed = 0.6f;

    /// <summary>The number of frames over which the pointer's speed is averaged.</summary>
    const int SamplesCount = 10;

    /// <summary>The weight of the oldest frame, and by how much each later one weighs more.</summary>
    const float SamplesMinWeight = 0.1f, SamplesWeightStep = 0.1f;

    /// <summary>How far the pointer moved in each of the last frames of the drag, and how long the frame took.</summary>
    readonly Queue<(float Distance, float Seconds)> samples = new();

    /// <summary>Whether the lifted page is held, also while it turns automatically.</summary>
    bool nowPointerDown;

    /// <summary>The pointer's position and its movement since the last frame, in the book's units.</summary>
    float mouseX, mouseDeltaPx;

    void GrabPage(int direction, float x)
    {
        if (leafState != LeafState.Resting)
            return;

        Lift(direction, Math.Clamp(Book.LastPage + 2 * direction, 0, Book.FinalLeftPage));
        leafState = LeafState.Held;
        nowPointerDown = true;
        mouseX = x;
        samples.Clear();
    }

    void Drag(float x)
    {
        mouseDeltaPx += x - mouseX;
        mouseX = x;
    }

    void Release() => nowPointerDown = false;

    void FollowPointer()
    {
        AddSample();
        if (leafState == LeafState.Held)
            MoveHeldPage();

        mouseDeltaPx = 0;
    }

    void AddSample()
    {
        if (samples.Count == SamplesCount)
            samples.Dequeue();

        samples.Enqueue((MathF.Abs(mouseDeltaPx), Clock.UnscaledDeltaTime));
    }

    void MoveHeldPage()
    {
        // A page that has been turned, but not released, can only turn back.
        int direction = leaves.EdgePosition > 0 ? 1 : -1;

        float position = leaves.EdgePosition + mouseDeltaPx * leaves.Direction / ZombiepediaPage.Size.X;
        leaves.EdgePosition = Math.Clamp(position, IsEndPage ? EndPagePos : -1, 1);

        if (leaves.EdgePosition * direction < AutoFlipPos)
        {
            AutoFlip(direction * GetFlipSpeed());
        }
        else if (!nowPointerDown)
        {
            leafState = LeafState.Moving;
            leafSpeed = -direction * FallSpeed;
        }
    }

    /// <summary>Returns the speed at which the page overtakes the pointer, in turns per second.</summary>
    float GetFlipSpeed()
    {
        float edgeSpeed = Math.Clamp(2 * GetAverageMouseSpeedPxPerSec(), MinFlipSpeed, MaxFlipSpeed);
        // In one turn, the edge crosses both pages.
        return edgeSpeed / (2 * ZombiepediaPage.Size.X);
    }

    /// <summary>Returns the pointer's average speed over the last frames, of which later ones count more.</summary>
    float GetAverageMouseSpeedPxPerSec()
    {
        float distance = 0, seconds = 0;
        foreach (var (i, sample) in samples.Index())
        {
            float weight = SamplesMinWeight + i * SamplesWeightStep;
            distance += weight * sample.Distance;
            seconds += weight * sample.Seconds;
        }

        return seconds > 0 ? distance / seconds : 0;
    }
}
