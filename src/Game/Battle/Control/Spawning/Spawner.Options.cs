namespace Skelmoor;

public abstract partial class Spawner
{
    /// <summary>Who is to come onto the road, where, and how.</summary>
    public sealed class Options
    {
        public const int UnsetLevel = -1, UnsetSkin = -1;

        CreatureType visualType;

        /// <param name="z">into the depth of the road, 0 to 92</param>
        /// <param name="level">-1 is the one that he has</param>
        public Options(CreatureType visualType, float x, float z, int level)
        {
            VisualType = visualType;
            X = x;
            Z = z;
            Level = level;
        }

        /// <summary>Whom the player sees.</summary>
        public CreatureType VisualType
        {
            get => visualType;
            set
            {
                visualType = value;
                RealType = UnitsManager.GetRealType(value);
            }
        }

        /// <summary>Who he is: his template, level and behaviour.</summary>
        public CreatureType RealType { get; set; }
        public float X { get; set; }
        public float Z { get; set; }
        public int Level { get; set; }

        /// <summary>0 lets the side decide.</summary>
        public int SpawnLookDirectionX { get; set; }
        public Color OverrideColor { get; set; } = Color.White.WithAlpha(0);

        /// <summary>None if he doesn't get up from a body.</summary>
        public CorpseManager.ResurrectFromInfo? ResurrectFrom { get; set; }

        /// <summary>How often this one has got up before.</summary>
        public int ResurrectCounter { get; set; }

        /// <summary>He was there when the bus came, and waits.</summary>
        public bool FromStartWave { get; set; }
        public bool FromFinalWave { get; set; }

        /// <summary>He steps down from a car first.</summary>
        public bool FromDoor { get; set; }
        public UnitRandomizer.Bonus Bonus { get; set; }

        /// <summary>Stands in for the usual one of his type.</summary>
        public Func<CommonBehaviour>? OverrideBehaviourType { get; set; }
        public int Skin { get; set; } = UnsetSkin;

        /// <summary>What he cost, if not the price of the moment.</summary>
        public CreatureCost? OverrideSpawnCost { get; set; }

        /// <summary>Another one like him; what he cost doesn't come along.</summary>
        public Options Clone() => new(VisualType, X, Z, Level)
        {
            SpawnLookDirectionX = SpawnLookDirectionX,
            OverrideColor = OverrideColor,
            ResurrectFrom = ResurrectFrom,
            ResurrectCounter = ResurrectCounter,
            FromStartWave = FromStartWave,
            FromFinalWave = FromFinalWave,
            FromDoor = FromDoor,
            Bonus = Bonus,
            OverrideBehaviourType = OverrideBehaviourType,
            Skin = Skin,
        };
    }

    /// <summary>What everybody on the road knows about his coming for as long as he lives.</summary>
    public sealed class SpawnInfo
    {
        public required Options Options { get; init; }

        /// <summary>His side is that of this one. None for those who only pose.</summary>
        public required Spawner? Spawner { get; init; }

        /// <summary>None for things.</summary>
        public BattleUnit? BattleUnit { get; init; }

        /// <summary>Who threw or left it, if anybody.</summary>
        public CreatureType SpawnedByUnit { get; init; }
        public CreatureCost? OnSpawnCost { get; init; }
    }
}
