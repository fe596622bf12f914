namespace Skelmoor;

/// <summary>
/// The rules that may differ from one mode to the next. The rest of the game asks these, and never which mode is running. A mode overrides
/// what differs from the campaign.
/// </summary>
public abstract partial class BattleMode
{
    /// <summary>The mission whose waves, loot and price hold. Null in a mode that only borrows a mission's road.</summary>
    public virtual MissionInfo? Mission => GameController.Settings.MissionOrNull;

    /// <summary>How many stars a win is worth now.</summary>
    public virtual int Stars => 0;

    public virtual bool IsWeeklyEvent => false;

    /// <summary>Whether only developers can start this mode.</summary>
    public virtual bool IsMeasurement => false;

    /// <summary>Whether the player puts his team together before each wave, and no unit joins it during the wave.</summary>
    public virtual bool IsWaveByWaveGameplay => false;

    /// <summary>Whether the other side has a deck like the player's.</summary>
    public virtual bool HasPvpRightTeam => false;

    /// <summary>Whether a barricade or a truck bars the road.</summary>
    public virtual bool HaveRightBase => Mission is { IsCephalopodaMission: false };

    /// <summary>Whether the battle is won when the other side's base falls.</summary>
    public virtual bool EndsWithRightBase => true;

    /// <summary>Whether bandits hold the road, so that zombies are on nobody's side.</summary>
    public virtual bool HasBandits => Mission is { MainWaveHasBandits: true };

    /// <summary>Whether a clock counts down to the last wave.</summary>
    public virtual bool CountsDownToFinalWave => true;

    /// <summary>Whether the last wave comes again and again.</summary>
    public virtual bool FinalWaveLoops => false;

    /// <summary>Whether the player's people may come as elites. New players have enough to learn without that.</summary>
    public virtual bool MayHumansBeElite => Battle.TutorialManager.AllowsElites;

    /// <summary>Whether the player earns rage with each enemy that dies.</summary>
    public virtual bool PaysRageForKills => true;

    /// <summary>Seconds until full rage is sold; infinity if it never is. Before the last wave people alone decide a fight.</summary>
    public virtual double RageOfferSeconds =>
        Battle.RightTeam.Spawner is ZombieSpawner { SecondsFromStartToFinalWave: < int.MaxValue and var seconds }
            ? seconds : double.PositiveInfinity;

    /// <summary>Seconds between two grenades, if the player throws these in place of the minigun; null leaves him the minigun.</summary>
    public virtual float? GrenadeCooldown => null;

    /// <summary>The sets whose synergy is of no use here.</summary>
    public virtual IReadOnlyList<UnitSet> IdleSets => [];

    /// <summary>Whether full rage calls the gunner of the bus to her gun.</summary>
    public bool HasRoofGun => GrenadeCooldown == null && !IsWaveByWaveGameplay;

    /// <summary>Whether the bus stands on the road, so that people walk around it.</summary>
    public virtual bool IsBusInTheWay => true;

    /// <summary>Whether people look for targets on all of the road, and not only in front of them.</summary>
    public virtual bool FindsTargetsEverywhere => false;

    /// <summary>Whether people who see no target walk on; else they wait.</summary>
    public virtual bool WalksWithoutTarget => true;

    /// <summary>Whether the player's people who have walked off the road come back for the next wave.</summary>
    public virtual bool ComesBackFromRoadEnd => false;

    /// <summary>Whether people who rise on their own side do so at once, without lying on the road first.</summary>
    public virtual bool RisesAtOnce => false;

    /// <summary>Whether two units that can't hurt each other may stand face to face for ever: something else ends the battle.</summary>
    public virtual bool AllowsStandoff => true;

    /// <summary>Whether people say more, but with longer pauses: the player only watches.</summary>
    public virtual bool IsTalkative => false;

    /// <summary>Whether the battle opens with a scene of its own instead of the look at the bus.</summary>
    public virtual bool HasOwnOpening => Mission is { Cutscene.Empty: false };

    /// <summary>Whether the bus brakes without a sound, so that a scene, a lesson or an announcement is heard.</summary>
    public virtual bool IsArrivalQuiet => false;

    /// <summary>Whether the player may pause while the black stripes show. Elsewhere somebody talks then and isn't interrupted.</summary>
    public virtual bool MayPauseUnderStripes => false;

    /// <summary>Whether this buff is of any use here.</summary>
    public virtual bool IsBuffAvailable(BuffManager.Type type) => true;

    /// <summary>Whether the player has buttons for the special actions of this side's people.</summary>
    public virtual bool IsControllable(UnitTeam team) => true;

    /// <summary>Whether people of this side take a step onto the road before they look for a target.</summary>
    public virtual bool BeginsWithStep(UnitTeam team) => false;

    /// <summary>Whether this zombie must walk on now, however much its kind likes to rest.</summary>
    public virtual bool MustWalk(ZombieBehaviour zombie) => zombie.IsInsideOwnBase || Mission is { IsCephalopodaMission: true };

    /// <summary>Whether an exploding zombie may choose this victim.</summary>
    public virtual bool MayExplodeAt(ICommonBehaviour target) => true;

    /// <summary>Whether there is room behind the unit for a leap backwards.</summary>
    public virtual bool HasRoomToDodge(CommonUnitBehaviour unit, Vector2 landing) => !PositionChecker.IsPointInsideBase(unit.Team, landing);

    /// <summary>Returns the side of a unit that rises from a corpse or turns into another kind. Its new kind decides.</summary>
    /// <param name="corpseTeam">the side that the dead unit was on; it counts only in some modes</param>
    public virtual UnitTeam GetSpawnTeamForUnit(CreatureType spawnVisualType, UnitTeam corpseTeam)
    {
        if (UnitsManager.IsAnyHumanPerson(spawnVisualType))
            return UnitTeam.Left;
        return HasBandits && !UnitsManager.IsBandit(spawnVisualType) ? UnitTeam.Neutral : UnitTeam.Right;
    }

    /// <summary>Returns the side on which a new unit of this kind fights.</summary>
    public virtual UnitTeam GetTeamForUnitExceptPvp(CreatureType visualType) => GetSpawnTeamForUnit(visualType, UnitTeam.None);

    /// <summary>Returns the seed of the battle's dice, if no tool has chosen one.</summary>
    public virtual int DrawSeed() => Luck.Shared.Next();

    /// <summary>Fills the pause's panel in a mode without a mission and its stars.</summary>
    public virtual void DressPause(SceneObject panel) { }
}
