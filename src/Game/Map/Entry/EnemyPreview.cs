namespace Skelmoor;

/// <summary>Shows a mission's enemies, so that the player can choose a team. A tap on an enemy explains its dangers.</summary>
public sealed class EnemyPreview : Component
{
    /// <summary>An enemy's place in the row, and the edges of its figure, relative to the centre of the place.</summary>
    readonly record struct PlacedEnemy(Rect Rect, float Left, float Right)
    {
        public float LeftEdge => Rect.AnchoredPosition.X + Left;
        public float RightEdge => Rect.AnchoredPosition.X + Right;
    }

    const float GroundY = 4, TopMargin = 2.5f, MaxEnemyWidth = 46, Margin = 4;

    /// <summary>How many dangers are listed per enemy at most.</summary>
    const int MaxPerils = 3;

    const float MaxScale = 1.36f;

    /// <summary>The largest share of the row's height for a face, to leave room for the shoulders.</summary>
    const float MaxFaceHeightShare = 0.8f;

    /// <summary>The largest width of a face relative to its place. Hats may overlap.</summary>
    const float MaxFaceWidthShare = 1.25f;

    /// <summary>What is centred in a place: from 0 for the face to 1 for the whole figure.</summary>
    const float BodyCenterWeight = 0.4f;

    static LocalizationManager Texts => LocalizationManager.Instance;

    public void Show(MissionInfo mission)
    {
        Object.DestroyChildren();
        Object.GetOrAdd<ClipRect>();

        var kinds = MissionEnemies.From(mission).Kinds;
        var size = Object.Rect.Size;
        float width = Math.Min(MaxEnemyWidth, (size.X - 2 * Margin) / Math.Max(1, kinds.Count));
        var enemies = new List<PlacedEnemy>();
        foreach (var (i, kind) in kinds.Index())
        {
            float indexFromMiddle = i - (kinds.Count - 1) / 2f;
            enemies.Add(AddEnemy(kind, indexFromMiddle * width, new Vector2(width, size.Y)));
        }

        if (enemies.Count > 0)
            MoveInside(enemies, edge: size.X / 2 - 1);
    }

    /// <summary>Shifts the figures inwards, so that none sticks out at either end.</summary>
    static void MoveInside(List<PlacedEnemy> enemies, float edge)
    {
        float beyondLeft = Math.Max(0, -edge - enemies.Min(it => it.LeftEdge));
        float beyondRight = Math.Max(0, enemies.Max(it => it.RightEdge) - edge);
        foreach (var (i, enemy) in enemies.Index())
        {
            // the first enemy moves right by what is cut off at the left, the last moves left by what is cut off at the right
            float share = enemies.Count > 1 ? i / (enemies.Count - 1f) : 0.5f;
            enemy.Rect.AnchoredPosition += new Vector2(float.Lerp(beyondLeft, -beyondRight, share), 0);
        }
    }

    PlacedEnemy AddEnemy(CreatureType kind, float x, Vector2 size)
    {
        var slot = Object.AddRect(kind.ToString(), TextAnchor.MiddleCenter, x, 0, size.X, size.Y);
        // invisible, but can be tapped
        slot.Object.Add(new Image { Color = Color.Clear }).AddTooltip(() => GetDescription(kind));

        var body = slot.Object.AddRect("figure", TextAnchor.LowerCenter, 0, 0, 0, 0);
        var animator = body.Object.Add(new Animator { Figure = Figures.Get(kind.ToString()) });
        var figure = body.Object.Add<FigureRenderer>();

        var whole = figure.Measure();
        var face = figure.MeasureWithChildren("head") ?? whole;
        float scale = CalculateScale(whole, face, size);
        float feetY = Math.Min(GroundY, size.Y - TopMargin - (whole.Top - whole.Bottom) * scale);

        // an enemy whose head would sink below the picture isn't animated
        if (figure.MeasurePath("head") is { } headPath)
        {
            float lowestHeadY = feetY + (headPath.Bottom - whole.Bottom) * scale;
            if (lowestHeadY < 0)
                animator.Speed = 0;
        }

        // mirrored to face the player's side
        body.Object.Scale = new Vector2(-scale, scale);

        float center = float.Lerp(face.Center.X, whole.Center.X, BodyCenterWeight);
        body.AnchoredPosition = new Vector2(center * scale, feetY - whole.Bottom * scale);

        // legs below the picture's edge don't count
        var visible = figure.MeasureAbove(whole.Bottom - feetY / scale) ?? whole;
        // mirrored, so the right edge of the figure is on the left
        return new PlacedEnemy(slot, (center - visible.Right) * scale, (center - visible.Left) * scale);
    }

    /// <summary>Returns the scale at which the face fits its place, and anything above it fits the row.</summary>
    static float CalculateScale(Bounds whole, Bounds face, Vector2 size) => new[]
    {
        MaxScale,
        MaxFaceWidthShare * size.X / face.Width,
        MaxFaceHeightShare * size.Y / face.Height,
        (size.Y - TopMargin) / (whole.Top - face.Bottom),
    }.Min();

    static string GetDescription(CreatureType kind)
    {
        var perils = Perils.Get(UnitsManager.GetTemplate(kind)).Take(MaxPerils).Select(it => Texts.Get("enemy.peril." + it));
        return string.Join('\n', [Texts.Get("zombiepedia.unit.name." + kind), .. perils]);
    }
}
