namespace Skelmoor;

public abstract partial class Spawner
{
    /// <summary>Which unit to spawn, where, and how.</summary>
    public sealed class Options
    {
        public const int UnsetLevel = -1, UnsetSkin = -1;

        CreatureType visualType;

        /// <param name="z">depth on the road, 0 to 92</param>
        /// <param name="level">-1 for the unit's own level</param>
        public Options(CreatureType visualType, float x, float z, int level)
        {
            VisualType = visualType;
            X = x;
            Z = z;
            Level = level;
        }

        /// <summary>The kind that the player sees. Setting it also sets <see cref="RealType"/>.</summary>
        public CreatureType VisualType
        {
            get => visualType;
            set
            {
                visualType = value;
                RealType = UnitsManager.GetRealType(value);
            }
        }

        /// <summary>
        /// The kind that decides template, level and behaviour. It differs from <see cref="VisualType"/> if that is only another look of an
        /// original kind: see <see cref="CreatureGuise"/>.
        /// </summary>
        public CreatureType RealType { get; set; }
        public float X { get; set; }
        public float Z { get; set; }
        public int Level { get; set; }

        /// <summary>Where the unit looks; 0 for its side's direction.</summary>
        public int SpawnLookDirectionX { get; set; }
        public Color OverrideColor { get; set; } = Color.White.WithAlpha(0);

        /// <summary>The corpse that the unit rises from, if any.</summary>
        public CorpseManager.ResurrectFromInfo? ResurrectFrom { get; set; }

        /// <summary>How many times the unit has risen from the dead.</summary>
        public int ResurrectCounter { get; set; }

        /// <summary>Whether the unit is on the road from the start.</summary>
        public bool FromStartWave { get; set; }
        public bool FromFinalWave { get; set; }

        /// <summary>Whether the unit steps down from a car first.</summary>
        public bool FromDoor { get; set; }
        public UnitRandomizer.Bonus Bonus { get; set; }

        /// <summary>Replaces the default behaviour of the unit's type.</summary>
        public Func<CommonBehaviour>? OverrideBehaviourType { get; set; }
        public int Skin { get; set; } = UnsetSkin;

        /// <summary>
        /// Index of the unit's figure for the default skin; several figures that differ only in appearance are picked at random. 0 is the
        /// default one, and the others are numbered after the last skin that can be sold.
        /// </summary>
        public int? Variant { get; set; }

        /// <summary>Replaces the current price as the unit's cost.</summary>
        public CreatureCost? OverrideSpawnCost { get; set; }

        /// <summary>Copies everything but the cost, for another unit like this one.</summary>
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
            Variant = Variant,
        };
    }

    /// <summary>How a unit was spawned. The unit keeps it for life.</summary>
    public sealed class SpawnInfo
    {
        public required Options Options { get; init; }

        /// <summary>Decides the unit's side.</summary>
        public required Spawner Spawner { get; init; }

        /// <summary>The unit's body; null for items.</summary>
        public BattleUnit? BattleUnit { get; init; }

        /// <summary>The kind of unit that threw or left this, if any.</summary>
        public CreatureType SpawnedByUnit { get; init; }

        /// <summary>The price of the unit when it was spawned.</summary>
        public CreatureCost? OnSpawnCost { get; init; }
    }
}
