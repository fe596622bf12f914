using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A flight consists of up to seven bursts of up to six pieces. A piece drifts out of its burst, pauses briefly and flies to its target,
/// which pulses.
/// </summary>
public sealed partial class FlyingMoney
{
    public const int MaxItems = 6, AmountPerExplosion = 200, MaxExplosions = 7;

    /// <summary>Seconds between the starts of two flights, and of two bursts in one flight.</summary>
    public const float TimeInterval = 0.15f, TimePerExplosions = 0.1f;

    // Phase 1 is the drift out of the burst, phase 2 the flight to the target, and phase 3 the target's pulse.
    const Ease Phase1Ease = Ease.OutCubic, Phase2Ease = Ease.InCubic, Phase3Ease = Ease.OutCirc, AmplitudeEase = Ease.OutQuad;
    const int Phase1MinDistance = 30, Phase1MaxDistance = 40;
    const float Phase1MinDuration = 0.3f, Phase1MaxDuration = 1, HangSeconds = 0.1f, Phase2Duration = 1.25f, Phase3Duration = 0.5f;

    // In phase 2, a piece sways to both sides, but less near both ends.
    const float MinAmplitude = 10, MaxAmplitude = 30, FullAmplitudeDistance = 20, Frequency = 1;
    const float PulseScale = 2;

    /// <summary>The scale of a piece, equal to the icons on the bars.</summary>
    const float PieceScale = 1.3f;

    /// <summary>Minimum number of bursts in a shower, which is a large flight.</summary>
    const int MinShowerBursts = 4;

    /// <summary>
    /// The size of a shower's pieces, as a share of the normal size. So many large ones would flicker over a quarter of the view, which can
    /// cause seizures.
    /// </summary>
    const float ShowerScale = 0.58f;

    /// <summary>The width of the light behind an item.</summary>
    const float LightSize = 66;

    /// <summary>Flights, bursts and pulses. While there are any, the game runs at its maximum frame rate.</summary>
    readonly List<Tween> activeTweens = [];

    /// <summary>When the last requested flight starts, which may be in the future.</summary>
    double lastAnimationTime;

    /// <summary>The screen that was open when the last flight started.</summary>
    public CommonMenu? SourceMenu { get; private set; }

    /// <summary>Whether no flight is running or waiting, and no target is pulsing.</summary>
    public bool IsIdle => activeTweens.Count == 0;

    protected override void OnDestroy()
    {
        if (!IsIdle)
            FpsManager.Instance.PopFps(nameof(FlyingMoney));

        activeTweens.ForEach(tween => tween.Kill());
        activeTweens.Clear();
    }

    /// <summary>
    /// Returns the seconds until a new flight can start, and reserves that time, so that simultaneous requests start one after another.
    /// </summary>
    public float GetDelay(Options options)
    {
        if (options.HasFlag(Options.SkipDelay))
            return 0;

        lastAnimationTime = Math.Max(Clock.Scaled, lastAnimationTime + TimeInterval);
        return (float)(lastAnimationTime - Clock.Scaled);
    }

    static IEnumerator<float> PlaySequence(Sequence sequence, float delay)
    {
        if (delay > 0)
            yield return Timing.WaitForSeconds(delay);

        sequence.Play();
    }

    void OnSequenceCompleted(Tween sequence, Action? completeCallback = null)
    {
        if (activeTweens.Remove(sequence) && IsIdle)
            FpsManager.Instance.PopFps(nameof(FlyingMoney));

        completeCallback?.Invoke();
    }

    T Register<T>(T tween) where T : Tween
    {
        if (IsIdle)
            FpsManager.Instance.PushHighFps(nameof(FlyingMoney));

        activeTweens.Add(tween);
        return tween;
    }

    /// <summary>
    /// Splits an amount into equal shares of about this size, or larger ones if there would be too many. The last one also gets the
    /// remainder.
    /// </summary>
    static IEnumerable<(int Index, int Share)> Split(int amount, int shareSize, int maxCount)
    {
        int count = Math.Min(maxCount, (amount - 1) / shareSize + 1);
        for (int i = 0; i < count; i++)
        {
            int remainder = i == count - 1 ? amount % count : 0;
            yield return (i, amount / count + remainder);
        }
    }

    /// <summary>Creates a complete flight, ready to be played.</summary>
    Sequence GetSequence(Load load, AnimPosition end, Options options, Vector3 startPos)
    {
        // In front of all screens.
        Object.SiblingIndex = Object.Parent.Children.Count - 1;
        SourceMenu = MenuManager.Instance?.CurrentMenu;

        var start = startPos with { Z = Object.WorldDepth };
        var target = end with { WorldPos = end.WorldPos with { Z = Object.WorldDepth } };
        var flight = new Sequence().On(load.Clock).StartPaused();
        var bursts = Split(load.TotalAmount, AmountPerExplosion, MaxExplosions).ToList();
        float pieceScale = bursts.Count < MinShowerBursts ? load.Scale : load.Scale * ShowerScale;
        foreach (var (index, share) in bursts)
        {
            var burst = CreateBurst(load with { TotalAmount = share }, pieceScale, target, options, start);
            flight.Insert(TimePerExplosions * index, burst);
        }

        return Register(flight);
    }

    Sequence CreateBurst(Load load, float pieceScale, AnimPosition target, Options options, Vector3 start)
    {
        var burst = new Sequence();
        if (!options.HasFlag(Options.SkipExplosion))
            burst.OnStart(() => FlyingMoneyExplosion.Show(Object, start, load.Clock));

        var pieces = Split(load.TotalAmount, load.AmountPerItem, MaxItems).ToList();
        int remaining = pieces.Count;
        var pulse = target.Sprite == null ? null : CreatePulse(target, load, haveAllLanded: () => remaining == 0);
        foreach (var (index, share) in pieces)
        {
            var piece = AddPiece(load.GetSprite(index), pieceScale, start);
            burst.Insert(0, CreatePieceFlight(piece, load, index, target.WorldPos).OnStart(Start).OnComplete(Land));

            void Start()
            {
                piece.Active = true;
                load.StartCallback?.Invoke(share);
            }

            void Land()
            {
                Log.SafeInvoke(() => load.PieceLanded?.Invoke(share));
                remaining--;
                pulse?.Restart();
                SoundManager.TryPlayOn<SoundsCommon>(it => it.RewardGained());
                piece.Destroy();
            }
        }

        return Register(burst.OnComplete(() => OnSequenceCompleted(burst)));
    }

    /// <summary>Creates a copy of the target's picture that shrinks onto it, and fades so that text there stays readable.</summary>
    Tween CreatePulse(AnimPosition target, Load load, Func<bool> haveAllLanded)
    {
        var image = AddImage(Object, target.Sprite, load.Scale);
        var overlay = image.Object;
        overlay.Name += " scale";
        overlay.Active = false;
        overlay.WorldPosition = target.WorldPos;
        overlay.Scale = new Vector2(PulseScale);

        var pulse = overlay.TweenScale(1, Phase3Duration).WithEase(Phase3Ease).On(load.Clock).KeepAlive().StartPaused();
        pulse.OnStart(() => overlay.Active = true);

        pulse.OnUpdate(() =>
        {
            bool isCovered = target.IsBehindMenus && Menus.CurrentMenu != null;
            float excessScale = overlay.Scale.X - 1;
            image.Color = Color.White.WithAlpha(isCovered ? 0 : Math.Min(1, 3 * excessScale));
        });

        return Register(pulse.OnComplete(() =>
        {
            // The next piece to land will restart the pulse.
            if (!haveAllLanded())
                return;

            OnSequenceCompleted(pulse);
            pulse.Kill();
            overlay.Destroy();
        }));
    }

    static Sequence CreatePieceFlight(SceneObject piece, Load load, int index, Vector3 target)
    {
        var random = GameRandom.Shared;
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(random.Next(360)));
        float worldScale = piece.World.M11;
        float distance = random.Next(Phase1MinDistance, Phase1MaxDistance) * worldScale;
        var driftEnd = piece.WorldPosition + new Vector3(cosine, sine, 0) * distance;

        var direction = driftEnd == target ? Vector3.Zero : Vector3.Normalize(target - driftEnd);
        var sway = new Vector3(direction.Y, -direction.X, 0) * float.Lerp(MinAmplitude, MaxAmplitude, random.NextSingle());
        float swingPhase = random.NextSingle() * MathF.Tau;

        float driftSeconds = load.GetPhase1Duration?.Invoke(index) ?? float.Lerp(Phase1MinDuration, Phase1MaxDuration, random.NextSingle());
        float flightSeconds = load.GetPhase2Duration?.Invoke(index) ?? Phase2Duration;

        return new Sequence()
            .Append(piece.TweenWorldPosition(driftEnd, driftSeconds).WithEase(Phase1Ease))
            .AppendInterval(HangSeconds)
            .Append(Tweener.To(() => driftEnd, MovePiece, target, flightSeconds).WithEase(Phase2Ease));

        void MovePiece(Vector3 point)
        {
            float distanceToEnd = Math.Min(Vector3.Distance(point, driftEnd), Vector3.Distance(point, target));
            float swing = (float)Math.Sin(swingPhase + Clock.Scaled * Math.Tau * Frequency);
            piece.WorldPosition = point + sway * AmplitudeEase.Evaluate(distanceToEnd / FullAmplitudeDistance) * swing;
        }
    }

    /// <summary>Adds a piece, hidden until it starts. A piece without a picture still carries its share.</summary>
    SceneObject AddPiece(Sprite? sprite, float scale, Vector3 start)
    {
        var image = AddImage(Object, sprite, PieceScale * scale).Object;
        var piece = AddBackground(image.Name, image);
        piece.WorldPosition = start;
        piece.Active = false;
        return piece;
    }

    /// <summary>Adds a turning light behind an item or a part of the bus.</summary>
    /// <returns>both together, or only the picture for anything else</returns>
    SceneObject AddBackground(string itemSpriteName, SceneObject image)
    {
        const float turnSeconds = 5, flickerSeconds = 0.1f, flickerAlpha = 0.8f;
        var item = RewardServices.Instance.FindItem(itemSpriteName);
        bool isCarPart = item == null && CarPartsManager.ParsePart(itemSpriteName, out _, logWarning: false);
        if (item == null && !isCarPart)
            return image;

        var container = CommonUITemplates.Empty.Create(Object);
        container.Name = "bgContainer";

        if (isCarPart)
            AddImage(container, Game.RewardResources.PartBackdrop, PieceScale);

        var lightSprite = item == null ? Game.LightsStorage.Get(LightsStorage.Color.Blue) : Game.LightsStorage.Get(item);
        var light = AddImage(container, lightSprite, scale: 1);
        light.Rect.SizeDelta = new Vector2(LightSize);
        light.Object.TweenAngle(-360, turnSeconds).WithEase(Ease.Linear).WithLoops();
        light.TweenAlpha(flickerAlpha, flickerSeconds).WithYoyo();
        image.SetParent(container);

        return container;
    }

    static Image AddImage(SceneObject parent, Sprite? sprite, float scale)
    {
        var image = CommonUITemplates.Image.Create(parent).Require<Image>();
        image.Object.Name = Path.GetFileName(sprite?.Name) ?? "";
        image.Sprite = sprite;
        image.IsRaycastTarget = false;
        image.Rect.SizeDelta = (sprite?.Size ?? Vector2.Zero) * scale;
        return image;
    }
}
