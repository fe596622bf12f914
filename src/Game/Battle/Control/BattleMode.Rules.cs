namespace Skelmoor;

/// <summary>
/// What may differ from one mode to the next. The rest of the game asks here, and never which mode it is. Each answer is the campaign's
/// until a mode gives its own.
/// </summary>
public abstract partial class BattleMode
{
    /// <summary>The mission whose waves, loot and price hold. None in a mode without one, also if a mission lends its road.</summary>
    public virtual MissionInfo? Mission => GameController.Settings.Mission;

    /// <summary>Stars that a win is worth now.</summary>
    public virtual int Stars => 0;

    /// <summary>One of the weekly events.</summary>
    public virtual bool IsWeeklyEvent => false;

    /// <summary>Started by developers alone.</summary>
    public virtual bool IsMeasurement => false;

    /// <summary>
    /// The player places a team before each wave. Between two of them it is put together again, and in a wave no unit joins it.
    /// </summary>
    public virtual bool IsWaveByWaveGameplay => false;

    /// <summary>The other side has a deck like the player's.</summary>
    public virtual bool HasPvpRightTeam => false;

    /// <summary>A barricade or a truck bars the road.</summary>
    public virtual bool HaveRightBase => Mission is { IsCephalopodaMission: false };

    /// <summary>The battle is won when the other side's base falls.</summary>
    public virtual bool EndsWithRightBase => true;

    /// <summary>Bandits hold the road, so zombies are on nobody's side.</summary>
    public virtual bool HasBandits => Mission is { MainWaveHasBandits: true };

    /// <summary>A clock counts down to the last wave.</summary>
    public virtual bool CountsDownToFinalWave => true;

    /// <summary>The last wave comes again and again.</summary>
    public virtual bool FinalWaveLoops => false;

    /// <summary>People of the player may be elite from the start. A new player has enough to learn.</summary>
    public virtual bool MayHumansBeElite => Battle.TutorialManager.AllowsElites;

    /// <summary>The player earns rage with each enemy that dies.</summary>
    public virtual bool PaysRageForKills => true;

    /// <summary>From when on full rage is sold: until their last wave people alone decide a fight. Infinity where none comes.</summary>
    public virtual double RageOfferSeconds =>
        Battle.ZombieSpawner is { SecondsFromStartToFinalWave: < int.MaxValue and var seconds } ? seconds : double.PositiveInfinity;

    /// <summary>The rest between two grenades, which the player then throws in place of the minigun. None leaves him the minigun.</summary>
    public virtual float? GrenadeCooldown => null;

    /// <summary>Sets whose people can't help each other here: there is nothing to hire, to fill or to mend.</summary>
    public virtual IReadOnlyList<UnitSet> IdleSets => [];

    /// <summary>Full rage calls the gunner of the bus to his gun.</summary>
    public bool HasRoofGun => GrenadeCooldown == null && !IsWaveByWaveGameplay;

    /// <summary>The bus stands on the road, and its people walk around it.</summary>
    public virtual bool IsBusInTheWay => true;

    /// <summary>People look for targets on all of the road, and not only before them.</summary>
    public virtual bool FindsTargetsEverywhere => false;

    /// <summary>People who see no target walk on. Else they wait.</summary>
    public virtual bool WalksWithoutTarget => true;

    /// <summary>The player's people who walk off the road come back for the next wave.</summary>
    public virtual bool ComesBackFromRoadEnd => false;

    /// <summary>A unit that rises on its own side doesn't lie on the road first.</summary>
    public virtual bool RisesAtOnce => false;

    /// <summary>Two units may face each other without being able to hurt each other, for something else ends the battle.</summary>
    public virtual bool AllowsStandoff => true;

    /// <summary>People have more to say, with longer pauses: the player only watches.</summary>
    public virtual bool IsTalkative => false;

    /// <summary>It opens with a picture of its own, and not with a look along the road.</summary>
    public virtual bool HasOwnOpening => Mission is { Cutscene.Empty: false };

    /// <summary>A scene, a lesson or an announcement is to be heard while the bus arrives.</summary>
    public virtual bool IsArrivalQuiet => false;

    /// <summary>Elsewhere somebody talks while the stripes show, and isn't interrupted.</summary>
    public virtual bool MayPauseUnderStripes => false;

    /// <summary>The buff helps here. One for water or for hiring does nothing in a mode without that.</summary>
    public virtual bool IsBuffAvailable(BuffManager.Type type) => true;

    /// <summary>The player may have a button for the special actions of that side's people.</summary>
    public virtual bool IsControllable(UnitTeam team) => true;

    /// <summary>People of that side take a step onto the road before they look for a target.</summary>
    public virtual bool BeginsWithStep(UnitTeam team) => false;

    /// <summary>The zombie doesn't rest now, however slow its kind is.</summary>
    public virtual bool MustWalk(ZombieBehaviour zombie) => zombie.IsInsideOwnBase || Mission is { IsCephalopodaMission: true };

    /// <summary>An exploding zombie may choose that victim.</summary>
    public virtual bool MayExplodeAt(ICommonBehaviour target) => true;

    /// <summary>There is room behind the unit for a leap backwards.</summary>
    public virtual bool HasRoomToDodge(CommonUnitBehaviour unit, Vector2 landing) => !PositionChecker.IsPointInsideBase(unit.Team, landing);

    /// <summary>The side of a unit that rises from a corpse or turns into another kind.</summary>
    /// <param name="corpseTeam">the side that the dead unit was on</param>
    public virtual UnitTeam GetSpawnTeamForUnit(CreatureType spawnVisualType, UnitTeam corpseTeam)
    {
        if (UnitsManager.IsAnyHumanPerson(spawnVisualType))
            return UnitTeam.Left;
        return HasBandits && !UnitsManager.IsBandit(spawnVisualType) ? UnitTeam.Neutral : UnitTeam.Right;
    }

    /// <summary>The same for a unit that hasn't lived before.</summary>
    public virtual UnitTeam GetTeamForUnitExceptPvp(CreatureType visualType) => GetSpawnTeamForUnit(visualType, UnitTeam.None);

    /// <summary>The seed of the battle's dice, if no tool has chosen one.</summary>
    public virtual int DrawSeed() => Luck.Shared.Next();

    /// <summary>What the pause shows in place of a mission and its stars.</summary>
    public virtual void DressPause(SceneObject panel) { }
}
