namespace Skelmoor.Workbench;

/// <summary>Counts how many faces in a crowd aren't hidden by units in front. Shields, numbers and balloons don't count.</summary>
sealed class VisibleFaceCount
{
    /// <summary>For a unit of normal height: the top of its hat, measured down from its bar, and the width of its body.</summary>
    const float HatTop = 4, BodyWidth = 24;

    /// <summary>A face is in a crowd if this many others are within this distance to the left and right.</summary>
    const int MinCrowdSize = 6;
    const float CrowdRadius = CreaturesOffsets.NormalHeight;

    const int SamplesPerRow = 5;

    /// <summary>The visible share from which a face counts as seen.</summary>
    const double MinVisible = 0.6;

    readonly Share people = new(), enemies = new();

    sealed class Share
    {
        int seenCount, total;

        public void Count(bool isSeen)
        {
            total++;
            if (isSeen)
                seenCount++;
        }

        public override string ToString() => total == 0 ? "none" : $"{100.0 * seenCount / total:0} % of {total}";
    }

    /// <summary>The living units, except those waiting behind the barricade.</summary>
    public static IEnumerable<CommonUnitBehaviour> UnitsOnRoad => GameController.Instance.UnitRegister.Units.OfType<CommonUnitBehaviour>()
        .Where(it => !it.IsDead && it.XZ.X < GameController.DefaultBarricadeBorderX);

    readonly record struct Body(Bounds Face, float X, float Feet, float Height, float Depth, bool IsEnemy)
    {
        float Size => Height / CreaturesOffsets.NormalHeight;

        public Bounds Bounds => new(X - BodyWidth * Size / 2, Feet, X + BodyWidth * Size / 2, Feet + Height - HatTop * Size);
    }

    public void Update()
    {
        var bodies = UnitsOnRoad.Select(GetBody).ToList();
        foreach (var body in bodies)
        {
            var near = bodies.FindAll(it => it != body && MathF.Abs(it.X - body.X) < CrowdRadius);
            if (near.Count < MinCrowdSize)
                continue;

            var bodiesInFront = near.FindAll(it => it.Depth < body.Depth);
            var side = body.IsEnemy ? enemies : people;
            side.Count(GetVisibleShare(body.Face, bodiesInFront) >= MinVisible);
        }
    }

    static Body GetBody(CommonUnitBehaviour unit)
    {
        var position = unit.VisualXYZ;
        // the health bar is just above the head, so its height is that of the body
        return new Body(CrowdFaces.GetFace(unit), position.X, Feet: ApplySpriteOffsetY.Get(position.Z), Height: unit.SpawnBarOffset,
            Depth: position.Z, IsEnemy: unit.Team != UnitTeam.Left);
    }

    static double GetVisibleShare(Bounds face, List<Body> bodiesInFront)
    {
        int free = 0;
        for (int i = 0; i < SamplesPerRow * SamplesPerRow; i++)
        {
            float x = float.Lerp(face.Left, face.Right, (i % SamplesPerRow + 0.5f) / SamplesPerRow);
            float y = float.Lerp(face.Bottom, face.Top, (i / SamplesPerRow + 0.5f) / SamplesPerRow);
            if (!bodiesInFront.Exists(it => it.Bounds.Contains(new Vector2(x, y))))
                free++;
        }

        return (double)free / (SamplesPerRow * SamplesPerRow);
    }

    public override string ToString() => $"visible faces in crowds: people {people}, enemies {enemies}";
}
