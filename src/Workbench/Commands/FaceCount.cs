namespace Skelmoor.Workbench;

/// <summary>Counts how many faces in a crush aren't hidden by units in front. Shields, numbers and balloons aren't counted.</summary>
sealed class FaceCount
{
    /// <summary>For a unit of the usual height; scaled for smaller and larger ones.</summary>
    const float HatTop = 4, BodyWidth = 24;

    /// <summary>The fewest neighbours that make a crush.</summary>
    const int Crush = 6;
    const int Samples = 5;

    /// <summary>The share of a face that must show for it to count as seen.</summary>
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

        public override string ToString() => all == 0 ? "none" : $"{100.0 * seen / all:0} % of {all}";
    }

    /// <summary>The living units, without those who wait behind the barricade.</summary>
    public static IEnumerable<CommonUnitBehaviour> OnRoad => GameController.Instance.UnitRegister.Units.OfType<CommonUnitBehaviour>()
        .Where(static it => !it.IsDead && it.XZ.X < GameController.DefaultBarricadeBorderX);

    readonly record struct Body(Area Face, float X, float Feet, float Height, float Depth, bool IsEnemy)
    {
        float Size => Height / CreaturesOffsets.UsualHeight;

        public Area Whole => new(X - BodyWidth * Size / 2, Feet, X + BodyWidth * Size / 2, Feet + Height - HatTop * Size);
    }

    public void Look()
    {
        var bodies = OnRoad.Select(static it =>
        {
            var at = it.SeenXYZ;
            return new Body(CrowdFaces.FaceOf(it), at.X, ApplySpriteOffsetY.Get(at.Z), it.SpawnBarOffset, at.Z, it.Team != UnitTeam.Left);
        }).ToList();
        foreach (var body in bodies)
        {
            var near = bodies.FindAll(it => it != body && MathF.Abs(it.X - body.X) < CreaturesOffsets.UsualHeight);
            if (near.Count < Crush)
                continue;
            double seen = ShareSeen(body.Face, near.FindAll(it => it.Depth < body.Depth));
            var side = body.IsEnemy ? enemies : people;
            side.Count(seen >= Enough);
        }
    }

    static double ShareSeen(Area face, List<Body> before)
    {
        int free = 0;
        for (int i = 0; i < Samples * Samples; i++)
        {
            float x = float.Lerp(face.Left, face.Right, (i % Samples + 0.5f) / Samples);
            float y = float.Lerp(face.Bottom, face.Top, (i / Samples + 0.5f) / Samples);
            if (!before.Exists(it => it.Whole.Contains(new Vector2(x, y))))
                free++;
        }
        return (double)free / (Samples * Samples);
    }

    public override string ToString() => $"faces seen in a crush: people {people}, enemies {enemies}";
}
