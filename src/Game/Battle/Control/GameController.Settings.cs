using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

public sealed partial class GameController
{
    public enum Mode { None, Campaign, PvP, CornFarm, WallMart, Halloween, Xmas, Rage, DPS }

    /// <summary>
    /// Describes the next battle. The map fills it in. Values that the mode doesn't use may be left over from an earlier battle.
    /// </summary>
    public static GameControllerSettings Settings { get; } = new();

    public static bool IsWeeklyEventMode(Mode mode) => BattleMode.Instances.TryGetValue(mode, out var example) && example.IsWeeklyEvent;

    public sealed class GameControllerSettings
    {
        public Mode Mode { get; set; }

        /// <summary>The mission that is played, or whose road is used. Throws in weekly events, which have none.</summary>
        [AllowNull]
        public MissionInfo Mission
        {
            get => MissionOrNull ?? throw new InvalidOperationException("This battle has no mission.");
            set => MissionOrNull = value;
        }

        public MissionInfo? MissionOrNull { get; private set; }

        public PVPBattleSettings? PVPSettings { get; private set; }

        /// <summary>The developers' last series that measured damage; null if there was none.</summary>
        public DPSManager.BattleSettings? DPSSettings { get; private set; }

        /// <summary>The deck of a tool or test; null for the player's own.</summary>
        public IReadOnlyList<CreatureType>? Deck { get; set; }

        public IReadOnlyList<CreatureType> PlayerDeck => Deck ?? UnitsManager.Instance.UnitsSelectedForBattle;

        /// <summary>Whether this is a tool's or test's battle, whose result isn't recorded.</summary>
        public bool IsTestBattle => Deck != null;

        /// <summary>Skips the tutorials, for tools and tests that play like the player.</summary>
        public bool SkipsTutorials { get; set; }

        /// <summary>Whether this battle cost no fuel, like a new player's first.</summary>
        public bool HasNoFuelCost { get; set; }

        /// <summary>Levels and upgrades of the player's units.</summary>
        public CreatureUpgradesProvider PlayerUpgrades { get; set; } = new CreatureUpgradesProvider.FromCurrentUser();

        /// <summary>Health of the bus; 0 for its value from the garage.</summary>
        public int BusDurability { get; set; }

        public void SetWeeklyEvent(Mode mode)
        {
            Mode = mode;
            Mission = null;
            Deck = null;
        }

        /// <summary>Makes the next battle the first one of this series.</summary>
        /// <param name="isTestBattle">for tools: the player's deck has the levels that it specifies, and nothing is recorded</param>
        public void SetPVP(PVPBattleSettings settings, bool isTestBattle = false)
        {
            Mode = Mode.PvP;
            Mission = MissionsStorage.Instance.GetMission(PVPManager.PVPMissionId);
            // The deck is that of the series. An empty one here only marks a test battle.
            Deck = isTestBattle ? [] : null;
            PVPSettings = settings;
        }

        /// <summary>Makes the next battle measure damage, for developers. It uses the arena's road.</summary>
        public void SetDPS(DPSManager.BattleSettings settings)
        {
            Mode = Mode.DPS;
            Mission = MissionsStorage.Instance.GetMission(PVPManager.PVPMissionId);
            Deck = null;
            DPSSettings = settings;
        }

        /// <summary>Makes the next battle a mission of the campaign, with the player's deck.</summary>
        public void SetCampaign(MissionInfo mission)
        {
            Mode = Mode.Campaign;
            Mission = mission;
            Deck = null;
            HasNoFuelCost = false;
        }
    }
}
