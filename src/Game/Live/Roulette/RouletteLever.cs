namespace Skelmoor;

/// <summary>
/// The lever beside the wheel. The farther it is pulled, the more it resists. After a click or a short pull it moves down automatically,
/// unless the player has pushed it back up.
/// </summary>
public sealed class RouletteLever : Component, IFrameHandler
{
    const float BallMaxAnchoredY = 57, BallMinAnchoredY = -98, AxleY = (BallMaxAnchoredY + BallMinAnchoredY) / 2, ShadowOffset = 12;
    const float AutoMovePosition = 0.15f, PullThreshold = 0.9f, DisabledStopPosition = 0.92f, AutoMoveSpeed = 8, SpringSpeed = 4;

    /// <summary>The number of notches, at each of which the lever clicks.</summary>
    const int ZoneCount = 5;

    Image leverBall = null!, leverBallShadow = null!;
    SceneObject leverRod = null!;
    bool pointerDown;

    /// <summary>Whether the lever moves down by itself.</summary>
    bool autoMoveDownMode;

    /// <summary>Whether the player has been told in this pull that the wheel isn't available.</summary>
    bool wasDisabledPositionReached;

    /// <summary>The pointer's y in the last frame of a pull.</summary>
    float pointerY;

    /// <summary>The lowest position in this pull. It tells a click from a lever that was pulled and pushed back up.</summary>
    float lowestPosition;
    int previousZone = ZoneCount;

    /// <summary>Whether keys pull the lever. False in the first frame, when the key that opened the screen may still be down.</summary>
    bool acceptsKeys;

    /// <summary>Raised when the lever is all the way down.</summary>
    public event Action LeverSnappedManual = delegate { };

    /// <summary>Raised when the player pulls the lever while the wheel isn't available.</summary>
    public event Action DisabledPositionReached = delegate { };

    public required Func<bool> CanPull { get; init; }

    /// <summary>The lever's position: 1 at rest, 0 all the way down.</summary>
    public float LeverRelativePosition { get; private set; } = 1;

    /// <summary>Whether the lever is down and stays there.</summary>
    public bool Snapped { get; private set; }

    public Image Ball => leverBall;

    // Ignored while a button is selected, because the key is meant for that button.
    static bool IsKeyPressed => TwoFingerInputModule.IsEnterOrSpacePressed && EventSystem.Selected == null;

    public static RouletteLever Add(SceneObject parent, float x, float y, Func<bool> canPull) =>
        parent.AddRect("lever", TextAnchor.MiddleCenter, x, y, 76, 210).Object.Add(new RouletteLever { CanPull = canPull });

    protected override void OnCreate()
    {
        Object.AddIcon("roulette/lever-base", TextAnchor.MiddleCenter, 0, AxleY);
        leverBallShadow = Object.AddIcon("roulette/lever-shadow", TextAnchor.MiddleCenter, 0, 0);
        leverRod = Object.AddRect("rod", TextAnchor.MiddleCenter, 0, AxleY, 0, 0).Object;
        leverRod.AddIcon("roulette/lever-rod", TextAnchor.MiddleCenter, 0, 37.5f);
        leverBall = Object.AddIcon("roulette/lever-ball", TextAnchor.MiddleCenter, 0, 0);
        Object.Add<RaycastableGraphic>();

        var events = Object.Add<PointerEvents>();
        events.PointerDown += _ => Grab();
        events.PointerUp += _ => Release();
        SetLeverRelativePos(1);
    }

    protected override void OnEnable() => acceptsKeys = false;

    public void OnFrame()
    {
        bool isPulledByKey = acceptsKeys && IsKeyPressed;
        acceptsKeys = true;

        if (Snapped)
            return;

        autoMoveDownMode |= isPulledByKey && CanPull() && !DoubleClickGuard.TryIgnore(Object, position: null);
        if (autoMoveDownMode)
            MoveDown();
        else if (pointerDown)
            FollowPointer();
        else if (LeverRelativePosition < 1)
            SetLeverRelativePos(Math.Min(1, LeverRelativePosition + SpringSpeed * Clock.DeltaTime));
    }

    void Grab()
    {
        pointerDown = true;
        wasDisabledPositionReached = false;
        pointerY = Input.PointerPosition.Y;
        lowestPosition = 1;
    }

    void Release()
    {
        if (!pointerDown || Snapped)
            return;

        pointerDown = false;
        // The player wouldn't see the wheel turn.
        if (Input.IsPressCancelled)
            return;

        bool isClick = lowestPosition > PullThreshold, isPull = LeverRelativePosition < PullThreshold;
        if (CanPull())
            autoMoveDownMode |= isClick || isPull;
        else if (!wasDisabledPositionReached)
            DisabledPositionReached();
    }

    void MoveDown()
    {
        SetLeverRelativePos(Math.Max(0, LeverRelativePosition - AutoMoveSpeed * Clock.DeltaTime));
        if (LeverRelativePosition > 0)
            return;

        SnapLever();
        LeverSnappedManual();
        SoundManager.TryPlayOn<SoundsRoulette>(it => it.PlayRouletteStart());
    }

    void FollowPointer()
    {
        float dragDistance = (Input.PointerPosition.Y - pointerY) / ScreenUtils.GetZoomForHUD();
        pointerY = Input.PointerPosition.Y;

        float ease = float.Lerp(0.5f, 1, LeverRelativePosition);
        float target = Math.Clamp(LeverRelativePosition + dragDistance * ease / (BallMaxAnchoredY - BallMinAnchoredY), 0, 1);
        if (target < DisabledStopPosition && !CanPull())
        {
            if (!wasDisabledPositionReached)
                DisabledPositionReached();

            target = DisabledStopPosition;
            wasDisabledPositionReached = true;
        }

        autoMoveDownMode = target <= AutoMovePosition;
        lowestPosition = Math.Min(lowestPosition, target);
        SetLeverRelativePos(target);
    }

    void SetLeverRelativePos(float position)
    {
        int zone = (int)((position + 0.01f) * ZoneCount);
        if (zone != previousZone)
            SoundManager.TryPlayOn<SoundsRoulette>(it => it.PlayRouletteLeverClick());

        LeverRelativePosition = position;
        previousZone = zone;

        // Seen from the front, the rod gets shorter, and then points down.
        leverRod.Scale = new Vector2(1, float.Lerp(-1, 1, position));

        float y = float.Lerp(BallMinAnchoredY, BallMaxAnchoredY, position);
        leverBall.Rect.AnchoredPosition = new Vector2(0, y);
        leverBallShadow.Rect.AnchoredPosition = new Vector2(0, y - ShadowOffset);
    }

    /// <summary>Moves the lever all the way down, and holds it there.</summary>
    public void SnapLever()
    {
        Snapped = true;
        SetLeverRelativePos(0);
    }

    /// <summary>Lets the lever go back up.</summary>
    public void UnSnapLever()
    {
        Snapped = false;
        autoMoveDownMode = false;
        pointerDown = false;
    }
}
