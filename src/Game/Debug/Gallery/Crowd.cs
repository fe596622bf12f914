using static Skelmoor.ClipData;

namespace Skelmoor.Debugging;

/// <summary>
/// The people and the Sodden of the first villages in an endless brawl. It shows all figures at work and gives the
/// workbench something to measure.
/// </summary>
sealed class Crowd : Component, IFixedStep
{
    const float DoorX = -236;
    const float LeftEnd = -225;
    const float RightEnd = 372;
    const float MiddleOfRoad = 40;
    const float NearestDepth = 4;
    const float FarthestDepth = 84;

    /// <summary>Those behind the bus would walk through it.</summary>
    const float BusDepth = 56;
    const float BusFront = -185;

    const double SecondsBetweenArrivals = 0.35;

    /// <summary>Units that everybody keeps free, along the road and into its depth.</summary>
    static readonly Vector2 elbowRoom = new(15, 9);

    /// <summary>How far one moves aside in a step.</summary>
    const float Shuffle = 0.2f;

    readonly List<Brawler> fighters = [];
    readonly Random random = new(14);
    double nextArrival;

    /// <summary>How many stand on the road at most, both sides together.</summary>
    public int Size { get; set; } = 16;

    public int Count => fighters.Count;

    public void OnFixedStep()
    {
        GiveRoom();
        if (Clock.Fixed < nextArrival)
            return;
        nextArrival = Clock.Fixed + SecondsBetweenArrivals;
        int living = fighters.Count(fighter => fighter.Kind.IsLiving);
        // Who is pushed back gets more help, so that the fight stays where it can be seen.
        float front = fighters.Count == 0 ? 0 : fighters.Average(fighter => fighter.Object.Position.X);
        float livingShare = front < MiddleOfRoad ? 0.6f : 0.4f;
        if (living < Size * livingShare)
            Add(Pick(BrawlerKind.Living), DoorX, BusDepth, HashSpawn);
        if (fighters.Count - living < Size * (1 - livingShare))
            Add(Pick(BrawlerKind.Sodden), RightEnd, AnyDepth(), null);
    }

    /// <summary>Everybody at once, all over the road, instead of one by one.</summary>
    public void Fill()
    {
        for (int i = fighters.Count; i < Size; i++)
        {
            bool living = i % 2 == 0;
            float x = living ? random.Next(-180, 60) : random.Next(0, (int)RightEnd);
            Add(Pick(living ? BrawlerKind.Living : BrawlerKind.Sodden), x, AnyDepth(), null);
        }
    }

    /// <summary>Somewhere between the edges of the road.</summary>
    public float AnyDepth() => NearestDepth + random.NextSingle() * (FarthestDepth - NearestDepth);

    BrawlerKind Pick(BrawlerKind[] from) => from[random.Next(from.Length)];

    void Add(BrawlerKind kind, float x, float depth, int? entrance)
    {
        var body = new SceneObject(kind.Type, Object);
        Place(body, x, depth);
        fighters.Add(body.Add(new Brawler { Crowd = this, Kind = kind, Entrance = entrance }));
    }

    /// <summary>On the road, seen at a slant: what stands farther back is drawn higher.</summary>
    public static void Place(SceneObject body, float x, float depth)
    {
        depth = Math.Clamp(depth, NearestDepth, x < BusFront ? BusDepth : FarthestDepth);
        body.Position = new Vector3(Math.Clamp(x, LeftEnd - 20, RightEnd), depth / 2, depth);
    }

    /// <summary>Who stands inside another shuffles aside, living and dead alike.</summary>
    void GiveRoom()
    {
        for (int i = 0; i < fighters.Count; i++)
        {
            var one = fighters[i].Object;
            var at = one.Position;
            for (int k = i + 1; k < fighters.Count; k++)
            {
                var other = fighters[k].Object;
                float ahead = at.X - other.Position.X;
                float aside = at.Z - other.Position.Z;
                if (MathF.Abs(ahead) > elbowRoom.X || MathF.Abs(aside) > elbowRoom.Y)
                    continue;
                float stepAhead = MathF.CopySign(Shuffle, ahead);
                float stepAside = MathF.CopySign(Shuffle, aside);
                Place(one, at.X + stepAhead, at.Z + stepAside);
                Place(other, other.Position.X - stepAhead, other.Position.Z - stepAside);
                at = one.Position;
            }
        }
    }

    public Brawler? NearestFoe(Brawler of)
    {
        Brawler? nearest = null;
        float best = float.MaxValue;
        var at = of.Object.Position;
        foreach (var other in fighters)
        {
            if (other.Kind.IsLiving == of.Kind.IsLiving)
                continue;
            var way = other.Object.Position - at;
            // Going round somebody takes longer than going on, and nobody likes to queue.
            float distance = MathF.Abs(way.X) + MathF.Abs(way.Z) * 3 + other.Attackers * 30;
            if (distance < best)
                (nearest, best) = (other, distance);
        }
        return nearest;
    }

    public void Leave(Brawler fallen) => fighters.Remove(fallen);

    /// <summary>The fallen gets up on the wrong side.</summary>
    public void Raise(Brawler fallen)
    {
        var at = fallen.Object.Position;
        Add(BrawlerKind.Of(fallen.Kind.RisesAs!), at.X, at.Z, HashSpawn);
    }

    public void Bleed(Brawler hit, float side)
    {
        var at = hit.Object.Position;
        var blood = new SceneObject("blood", Object) { Position = at with { Z = at.Z - 0.01f }, Scale = new(side, 1) };
        blood.Add(new Animator { Figure = Figures.Get(hit.Kind.Type == "z_skeleton" ? "fxDustExplosion" : "fxCommonBlood") });
        blood.Add<FigureRenderer>();
        blood.DestroyAfter(0.6);
    }
}
