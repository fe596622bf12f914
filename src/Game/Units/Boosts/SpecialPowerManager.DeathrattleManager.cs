/*
 * Turns the configured name of an item into a power that drops it near a unit. ParseData wraps the
 * item in a SpawnValue, whose Execute calls DropItem. That replaces Random by a concrete item,
 * chooses an offset to suit the item, and leaves the rest to SpawnItem, which keeps the place on
 * the road and calls the unit's spawner. Grenades go through GrenadeBehaviour instead. The dice
 * belong to the GameController, so its instance must exist when a power executes.
 */
namespace Skelmoor;

public sealed partial class SpecialPowerManager
{
    /// <summary>Powers that drop an item on the road, usually where the unit dies.</summary>
    public static class DeathrattleManager
    {
        public enum DeathrattleItem
        {
            None = -1,
            /// <summary>
            /// Barrel is 0 and Generator 7, which makes RandomItemCount 8, the upper bound of the
            /// draw in DropItem. An item inserted before it joins the random drops; one after it,
            /// like DoubleMedkit, doesn't.
            /// </summary>
            Barrel, RedBarrel, Nitrogen, Molotov, Medkit, Grenade, Turret, Generator,

            /// <summary>Random drops one of the items before this.</summary>
            RandomItemCount,
            Random, DoubleMedkit,
        }

        public sealed record SpawnValue(DeathrattleItem Item) : PowerArguments
        {
            public override void Execute(CommonUnitBehaviour unit) => DropItem(unit, Item);

            public override void Revert(CommonUnitBehaviour unit) => Log.Warning("Can't revert Deathrattle Power");
        }

        /// <summary>Maximum distance from the unit to a single medkit, and minimum distance to each of two.</summary>
        const float MedkitScatter = 30;

        /// <summary>Maximum distance from the unit to each of two medkits.</summary>
        const float MaxMedkitDistance = 45;

        /// <summary>How far two medkits may deviate from opposite directions, in degrees.</summary>
        const float MaxOppositeDeviationDegrees = 70;

        const float MolotovOffsetX = 80;

        /// <summary>
        /// Items that appear exactly where the unit is. An item that has neither an entry here nor
        /// a case in DropItem drops nothing, without an error.
        /// </summary>
        static readonly Dictionary<DeathrattleItem, CreatureType> creatureByItem = new()
        {
            [DeathrattleItem.Barrel] = CreatureType.item_barrel,
            [DeathrattleItem.RedBarrel] = CreatureType.item_red_barrel,
            [DeathrattleItem.Nitrogen] = CreatureType.item_nitrogen,
            [DeathrattleItem.Turret] = CreatureType.item_turret,
            [DeathrattleItem.Generator] = CreatureType.item_generator,
        };

        internal static SpawnValue ParseData(string[] args) => new(EnumUtils.Parse<DeathrattleItem>(args[0]));

        static void DropItem(CommonUnitBehaviour unit, DeathrattleItem item)
        {
            var dice = GameController.Instance.Dice;
            if (item == DeathrattleItem.Random)
                item = (DeathrattleItem)dice.Next(0, (int)DeathrattleItem.RandomItemCount);

            float angle = dice.Range(0, MathF.Tau);
            switch (item)
            {
                // Without a corpse there is no bottle either.
                case DeathrattleItem.Molotov when !unit.Disintegrated:
                    SpawnItem(unit, CreatureType.item_molotov, new Vector2(MolotovOffsetX * unit.MoveDirectionX, 0));
                    SoundManager.TryPlayOn<SoundsBattle>(it => it.SmallExplosion(unit.BattleUnit.AudioSource));
                    break;
                case DeathrattleItem.Medkit:
                    // The square root spreads them evenly over a circle.
                    float distance = MedkitScatter * MathF.Sqrt(dice.Range(0, 1));
                    // A draw of 0.25 gives a distance of 15, so a quarter of the medkits land
                    // within half the radius.
                    SpawnItem(unit, CreatureType.item_medkit, GetOffset(angle, distance));
                    break;
                case DeathrattleItem.Grenade:
                    GrenadeBehaviour.SpawnGrenade(unit);
                    break;
                case DeathrattleItem.DoubleMedkit:
                    // The second direction is 110 to 250 degrees from the first. Even at 110
                    // degrees and 30 units each, the medkits are about 49 apart, unless the road's
                    // edge pushes them together.
                    float turn = MathF.PI + float.DegreesToRadians(dice.Range(-MaxOppositeDeviationDegrees, MaxOppositeDeviationDegrees));
                    SpawnItem(unit, CreatureType.item_medkit, GetOffset(angle, dice.Range(MedkitScatter, MaxMedkitDistance)));
                    SpawnItem(unit, CreatureType.item_medkit, GetOffset(angle + turn, dice.Range(MedkitScatter, MaxMedkitDistance)));
                    break;
                // A molotov from a disintegrated unit also ends up here, finds no entry and isn't
                // dropped.
                default:
                    if (creatureByItem.TryGetValue(item, out var itemType))
                        SpawnItem(unit, itemType, Vector2.Zero);
                    break;
            }
        }

        static Vector2 GetOffset(float angle, float distance) => distance * new Vector2(MathF.Cos(angle), MathF.Sin(angle));

        static void SpawnItem(CommonUnitBehaviour unit, CreatureType item, Vector2 offset)
        {
            var position = unit.XZ + offset;
            // Y of the flat position is the depth on the road, which becomes Z in space. Only the
            // depth is limited; X stays as computed.
            float z = Math.Clamp(position.Y, GameController.RoadMinZ, GameController.RoadMaxZ);
            unit.SpawnInfo.Spawner.SpawnAction(item, new Vector3(position.X, 0, z), unit);
        }
    }
}
