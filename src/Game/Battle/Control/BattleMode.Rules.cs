namespace Skelmoor;

/// <summary>
/// The rules that can differ between modes. The rest of the game asks these, and never which mode is running. Most defaults are the
/// campaign's.
/// </summary>
public abstract partial class BattleMode
{
    /// <summary>The mission that provides waves, loot and price. Null in a mode that only borrows a mission's road.</summary>
    public virtual MissionInfo? Mission => GameController.Settings.MissionOrNull;

    /// <summary>How many stars a win is currently worth.</summary>
    public virtual int Stars => 0;

    public virtual bool IsWeeklyEvent => false;

    /// <summary>Whether only developers can start this mode.</summary>
    public virtual bool IsDeveloperOnly => false;

    /// <summary>Whether the player picks his team before each wave, and no unit joins during the wave.</summary>
    public virtual bool IsWaveByWaveGameplay => false;

    /// <summary>Whether the other side has a deck like the player's.</summary>
    public virtual bool HasPvpRightTeam => false;

    /// <summary>Whether a barricade or a truck blocks the road. On the last road, a boss does so instead.</summary>
    public virtual bool HaveRightBase => Mission != null && !Mission.IsCephalopodaMission;

    /// <summary>Whether destroying the other side's base wins the battle.</summary>
    public virtual bool IsWonByDestroyingBase => true;

    /// <summary>Whether bandits defend the road, so that zombies are neutral.</summary>
    public virtual bool HasBandits => Mission is { MainWaveHasBandits: true };

    /// <summary>Whether a clock counts down to the last wave.</summary>
    public virtual bool CountsDownToFinalWave => true;

    public virtual bool FinalWaveLoops => false;

    /// <summary>Whether the player's people may become elite. New players don't need that complication.</summary>
    public virtual bool CanHumansBeElite => Battle.TutorialManager.AllowsElites;

    /// <summary>Whether the player earns rage for each dead enemy.</summary>
    public virtual bool GrantsRageForKills => true;

    /// <summary>
    /// Seconds from the beginning of the battle until full rage is sold; infinity if it never is. Until the last wave, people alone should
    /// decide the fight.
    /// </summary>
    public virtual double RageOfferDelaySeconds
    {
        get
        {
            // A spawner without a final wave returns int.MaxValue.
            if (Battle.RightTeam.Spawner is not ZombieSpawner { SecondsFromStartToFinalWave: < int.MaxValue } spawner)
                return double.PositiveInfinity;

            // A cutscene delays the waves.
            double secondsBeforeWaves = Battle.BattleDuration - (Clock.Fixed - spawner.StartTime);
            return secondsBeforeWaves + spawner.SecondsFromStartToFinalWave;
        }
    }

    /// <summary>Seconds between two grenades, if the player has these instead of the minigun; otherwise null.</summary>
    public virtual float? GrenadeCooldown => null;

    /// <summary>The sets whose synergies are useless here.</summary>
    public virtual IReadOnlyList<UnitSet> UselessSets => [];

    /// <summary>Whether the player can fire the roof gun when the rage is full.</summary>
    public bool HasRoofGun => GrenadeCooldown == null && !IsWaveByWaveGameplay;

    /// <summary>Whether the bus is on the road, so that people walk around it.</summary>
    public virtual bool IsBusOnRoad => true;

    /// <summary>Whether people look for targets on the whole road, not only in front of them.</summary>
    public virtual bool FindsTargetsEverywhere => false;

    /// <summary>Whether people who see no target walk on instead of waiting.</summary>
    public virtual bool WalksWithoutTarget => true;

    /// <summary>Whether the player's people who have walked off the road return for the next wave.</summary>
    public virtual bool ReturnsFromRoadEnd => false;

    /// <summary>Whether people who rise on their own side do so at once, without lying on the road first.</summary>
    public virtual bool RisesImmediately => false;

    /// <summary>
    /// Whether two units that can't hurt each other may face each other forever, because something else ends the battle.
    /// </summary>
    public virtual bool AllowsStandoff => true;

    /// <summary>Whether people talk more, but with longer pauses, because the player only watches.</summary>
    public virtual bool IsTalkative => false;

    /// <summary>Whether the battle starts with its own scene instead of the look at the bus.</summary>
    public virtual bool HasCustomOpening => Mission != null && !Mission.Cutscene.Empty;

    /// <summary>Whether the bus brakes silently, so that a scene, a lesson or an announcement can be heard.</summary>
    public virtual bool IsArrivalSilent => false;

    /// <summary>
    /// Whether the player may pause while the letterbox stripes are shown. In other modes that would interrupt a conversation.
    /// </summary>
    public virtual bool CanPauseInLetterbox => false;

    public virtual bool IsBuffAvailable(BuffManager.Type type) => true;

    /// <summary>Whether the player has buttons for the special actions of this side's people.</summary>
    public virtual bool IsControllable(UnitTeam team) => true;

    /// <summary>Whether people of this side step onto the road before they look for a target.</summary>
    public virtual bool StepsOntoRoadFirst(UnitTeam team) => false;

    /// <summary>Whether this zombie has to keep walking now, even if its kind likes to rest.</summary>
    public virtual bool MustWalk(ZombieBehaviour zombie) => zombie.IsInsideOwnBase || Mission is { IsCephalopodaMission: true };

    /// <summary>Whether an exploding zombie may choose this victim.</summary>
    public virtual bool CanExplodeAt(ICommonBehaviour target) => true;

    /// <summary>Whether the unit has room behind it to leap backwards.</summary>
    public virtual bool HasRoomToDodge(CommonUnitBehaviour unit, Vector2 landing) => !PositionChecker.IsPointInsideBase(unit.Team, landing);

    /// <summary>Returns the side of a unit that rises from a corpse or turns into another kind. The new kind decides.</summary>
    /// <param name="corpseTeam">the side that the dead unit was on; used only in some modes</param>
    public virtual UnitTeam GetSpawnTeamForUnit(CreatureType spawnVisualType, UnitTeam corpseTeam)
    {
        if (UnitsManager.IsAnyHumanPerson(spawnVisualType))
            return UnitTeam.Left;

        return HasBandits && !UnitsManager.IsBandit(spawnVisualType) ? UnitTeam.Neutral : UnitTeam.Right;
    }

    /// <summary>
    /// Returns the side on which a new unit of this kind fights. Fails in the arena, where each kind can be on either side.
    /// </summary>
    public virtual UnitTeam GetTeamForUnitExceptPvp(CreatureType visualType) => GetSpawnTeamForUnit(visualType, UnitTeam.None);

    /// <summary>Returns the seed of the battle's dice, unless a tool has set one.</summary>
    public virtual int GenerateSeed() => GameRandom.Shared.Next();

    /// <summary>Fills the pause panel in a mode without a mission and stars.</summary>
    public virtual void BuildPausePanel(SceneObject panel) { }
}
