/*
 * Each call to Look takes one snapshot of the units on the road, and adds a verdict for every unit
 * in a crowd to the share of its side. Visibility is estimated by testing a grid of points on the
 * face against the bodies of nearer units. The shares are never reset, so one instance sums up
 * several calls, and ToString can report at any time.
 */
namespace Skelmoor.Workbench;

/// <summary>Counts how many faces in a crowd aren't hidden by units in front. Shields, numbers and balloons don't count.</summary>
sealed class FaceCount
{
    /// <summary>For a unit of normal height.</summary>
    const float HatTop = 4, BodyWidth = 24;

    const int FewestInCrowd = 6;
    const int SamplesInRow = 5;

    /// <summary>The visible share from which a face counts as seen.</summary>
    const double Enough = 0.6;

    readonly Share people = new(), enemies = new();

    sealed class Share
    {
        int seen, all;

        public void Count(bool isSeen)
        {
            all++;
            if (isSeen)
                seen++;
        }

        /// <summary>
        /// Without the check, an empty share would divide zero by zero and print NaN.
        /// </summary>
        public override string ToString() => all == 0 ? "none" : $"{100.0 * seen / all:0} % of {all}";
    }

    /// <summary>The living units, except those waiting behind the barricade.</summary>
    public static IEnumerable<CommonUnitBehaviour> OnRoad => GameController.Instance.UnitRegister.Units.OfType<CommonUnitBehaviour>()
        .Where(static it => !it.IsDead && it.XZ.X < GameController.DefaultBarricadeBorderX);

    readonly record struct Body(Area Face, float X, float Feet, float Height, float Depth, bool IsEnemy)
    {
        float Size => Height / CreaturesOffsets.UsualHeight;

        /// <summary>
        /// Twice the usual height gives a body 48 wide whose top lies 8 below the full height.
        /// </summary>
        public Area Whole => new(X - BodyWidth * Size / 2, Feet, X + BodyWidth * Size / 2, Feet + Height - HatTop * Size);
    }

    public void Look()
    {
        var bodies = OnRoad.Select(BodyOf).ToList();
        foreach (var body in bodies)
        {
            // Only the distance along X matters here, so a crowd may be spread over any depth.
            var near = bodies.FindAll(it => it != body && MathF.Abs(it.X - body.X) < CreaturesOffsets.UsualHeight);
            if (near.Count < FewestInCrowd)
                continue;
            var inFront = near.FindAll(it => it.Depth < body.Depth);
            var side = body.IsEnemy ? enemies : people;
            // With 25 samples, 15 free ones are just enough.
            side.Count(ShareSeen(body.Face, inFront) >= Enough);
        }
    }

    static Body BodyOf(CommonUnitBehaviour unit)
    {
        var at = unit.SeenXYZ;
        return new Body(CrowdFaces.FaceOf(unit), at.X, Feet: ApplySpriteOffsetY.Get(at.Z), Height: unit.SpawnBarOffset,
            Depth: at.Z, IsEnemy: unit.Team != UnitTeam.Left);
    }

    static double ShareSeen(Area face, List<Body> inFront)
    {
        int free = 0;
        for (int i = 0; i < SamplesInRow * SamplesInRow; i++)
        {
            // The samples lie at cell centres, 0.1 to 0.9 of the way; i = 7 gives 0.5 across and
            // 0.3 up.
            float x = float.Lerp(face.Left, face.Right, (i % SamplesInRow + 0.5f) / SamplesInRow);
            float y = float.Lerp(face.Bottom, face.Top, (i / SamplesInRow + 0.5f) / SamplesInRow);
            if (!inFront.Exists(it => it.Whole.Contains(new Vector2(x, y))))
                free++;
        }
        return (double)free / (SamplesInRow * SamplesInRow);
    }

    public override string ToString() => $"faces seen in a crush: people {people}, enemies {enemies}";
}
