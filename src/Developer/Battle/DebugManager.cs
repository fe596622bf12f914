namespace Skelmoor.Debugging;

/// <summary>
/// The panel with which a developer controls a battle: its speed, its end, and its units. The other parts simulate battles.
/// </summary>
public sealed partial class DebugManager : Component, IFrameHandler
{
    const float Width = 300, Height = 178, CompactHeight = 100;
    const int WitchCount = 50;

    /// <summary>The speed after the first step down from the maximum. Half the maximum wouldn't be a power of two.</summary>
    const float SpeedBelowMax = 64;

    readonly GameController battle = GameController.Instance;
    DebugRows rows = null!;
    DebugUnitActions? debugUnitActions;
    bool isBattlePaused;
    int zombieLevel;

    /// <summary>The average duration of the last frames.</summary>
    double frameSeconds = 1 / 60.0;

    public required Camera BattleCamera { get; init; }

    /// <summary>The panel with the entries. A button shows and hides it.</summary>
    public SceneObject Panel { get; private set; } = null!;
    public DebugRows Rows => rows;

    /// <summary>Whether developer mode is on: all resources are unlimited, and any unit can be spawned.</summary>
    public bool IsActive { get; private set; }

    static bool IsSimulationEnabled => Settings.Instance.LocalSave.DebugSimulation;

    public static void Add(CanvasHudBattle hud) =>
        hud.Canvas.AddStretched("developer").Object.Add(new DebugManager { BattleCamera = hud.BattleCamera });

    protected override void OnCreate()
    {
        var heat = Object.AddRect("heat", TextAnchor.LowerCenter, 0, 66, 425, 5).Object.Add<AttackHeatMap>();
        heat.Object.Active = Series != null;
        if (Series != null)
            heat.SetRawValues(Series.AttackHeatMap);

        Panel = Object.AddRect("panel", TextAnchor.UpperRight, -48, -6, Width + 8, Height).Object;
        rows = Panel.AddSunkenPanel(TextAnchor.MiddleCenter, 0, 0, Width + 8, Height)
            .Add(new DebugRows { Width = Width, RowHeight = 20, FontSize = 8 });
        Panel.Active = Series != null;

        var toggleButton = Object.AddRoundButton("ui/glyph-info", TextAnchor.UpperRight, -24, -22, scale: 0.86f, iconScale: 0.95f);
        toggleButton.Clicked = () =>
        {
            Panel.Active = !Panel.Active;
            heat.Object.Active = Panel.Active;
        };

        Rebuild();
    }

    protected override void OnStart()
    {
        // the battle has been built, but hasn't run a step yet
        if (IsSimulationInProgress())
            ContinueBattlesSimulation(Series!);
    }

    protected override void OnDisable()
    {
        if (battle.Exists())
            battle.LeftTeam.WaterManagerOrNull?.SetResourcesUnlimited(false, raiseEvent: false);
    }

    /// <summary>Shows beside a unit which of its sounds is playing, and which are still to come in this round.</summary>
    /// <param name="marks">one for each clip, as described at <see cref="SoundList.Played"/></param>
    public static void ShowSound(SoundList list, string marks)
    {
        if (!GameController.Instance.Exists() || !BattleDebugEffects.CanShowDebugEffects())
            return;

        var position = list.Object.WorldPosition + new Vector3(-50, 0, -0.02f);
        new SceneObject("sound", GameController.Instance.BattleEffects.EffectsParent) { Position = position }
            .Add<FxDamageText>().Init(marks, isDebug: true);
    }

    public void OnFrame()
    {
        // averaged over recent frames, because it would change too fast to read
        frameSeconds += 0.05 * (Clock.UnscaledDeltaTime - frameSeconds);
    }

    void Rebuild()
    {
        rows.Clear();
        foreach (var panelObject in (SceneObject[])[Panel, rows.Object])
            panelObject.Rect.SizeDelta = new Vector2(Width + 8, IsActive ? Height : CompactHeight);

        rows.Button(() => isBattlePaused ? "Resume" : "Pause", TogglePause);
        rows.Button("Slower", SlowDown);
        rows.Button("Faster", () => battle.BattleSpeed *= 2);
        rows.Text(() => FormattableString.Invariant($"Speed: {battle.BattleSpeed:G4}   {1 / frameSeconds:0} fps"));
        rows.Button("Win", Win);
        rows.Button("Lose", Lose);
        rows.Button("Restart", battle.RestartBattle);
        rows.Button("Cutscene", PlayCutscene);

        if (!IsSimulationEnabled)
            return;

        AddSimulationRows();
        rows.Button(() => $"Developer: {(IsActive ? "ON" : "OFF")}", ToggleDebugMode);

        // also while developer mode is off, because clicks and keys still have an effect then
        if (debugUnitActions is { } actions)
            rows.Button(() => "Click: " + actions.Current, actions.ChooseNextMode);

        if (IsActive)
            AddDeveloperRows();
    }

    void AddDeveloperRows()
    {
        rows.Button("Kill all", KillAll);

        if (BattleParams.Instance.HumanStartGroup != "")
            rows.Button("Spawn group", SpawnGroup);

        // In the arena, only the two decks fight.
        bool isArena = battle.BattleMode.HasPvpRightTeam && !battle.HasHiring;
        if (EnemySpawner is not { } spawner || isArena)
            return;

        rows.Button($"{WitchCount} witches", () => SpawnWitches(spawner));
        rows.Text(() => $"Level: {zombieLevel}");
        rows.RepeatingButton("Level -", step => zombieLevel = Math.Max(0, zombieLevel - step));
        rows.RepeatingButton("Level +", step => zombieLevel = Math.Min(BattleParams.Instance.MaxZombieLevel, zombieLevel + step));

        var units = UnitsManager.Instance;
        var everybody = units.Zombies.Concat(units.Bandits).Concat(units.AnyHumanPeople);
        foreach (var unit in everybody.Select(it => it.UnitId))
            rows.Button($"{unit}", () => spawner.SpawnOneUnit(unit, zombieLevel));
    }

    ZombieSpawner? EnemySpawner => battle.RightTeam.Spawner as ZombieSpawner;

    static void SpawnWitches(ZombieSpawner spawner)
    {
        for (int i = 0; i < WitchCount; i++)
            spawner.SpawnOneUnit(CreatureType.z_witch, level: 0);
    }

    void SlowDown()
    {
        bool isFastest = battle.BattleSpeed == GameController.MaxBattleSpeed;
        battle.BattleSpeed = isFastest ? SpeedBelowMax : battle.BattleSpeed / 2;
    }

    void TogglePause()
    {
        isBattlePaused = !isBattlePaused;
        if (isBattlePaused)
            battle.PauseBattle(nameof(DebugManager));
        else
            battle.ResumeBattle(nameof(DebugManager));
    }

    void Win()
    {
        if (GameController.Settings.MissionOrNull is { IsCephalopodaMission: true })
        {
            // the last boss has no barricade to destroy
            if (battle.RightTeam.TeamUnits.FirstOrDefault(it => it.CreatureType == CreatureType.z_cephalopoda) is { } boss)
                AttackManager.DoAttack(boss, boss, int.MaxValue, DamageType.Explosion, dmgDirX: 1);
        }
        else
        {
            DefeatTeam(UnitTeam.Right, direction: 1);
        }
    }

    void Lose() => DefeatTeam(UnitTeam.Left, direction: -1);

    /// <summary>Destroys a side's base. If there is no bus, kills the side's units, but only once the fight has begun.</summary>
    void DefeatTeam(UnitTeam team, int direction)
    {
        if (battle.GetTeam(team).Base is { } teamBase)
            AttackManager.DoAttackPastShield(teamBase, teamBase, int.MaxValue, DamageType.Melee, direction);
        else if (battle.LeftTeam.Base == null && !battle.Blocked)
            battle.UnitRegister.EliminateUnits(team);
    }

    void PlayCutscene()
    {
        var mission = GameController.Settings.MissionOrNull;
        if (mission != null && !mission.Cutscene.Empty)
            battle.CutsceneManager?.Play(mission.Cutscene, isMain: true);
    }

    void KillAll()
    {
        battle.RightTeam.Spawner.Stop();
        battle.LeftTeam.Spawner.Stop();
        battle.UnitRegister.KillFightingUnits();
    }

    void SpawnGroup()
    {
        KillAll();
        SetHumanSpawnerToAuto();
        battle.RightTeam.Spawner.Restart();
    }

    void ToggleDebugMode()
    {
        IsActive = !IsActive;
        if (IsActive && !battle.RightTeam.Spawner.IsStopped)
            battle.RightTeam.Spawner.Stop();

        // the arena and damage measurements have neither water nor cards
        battle.LeftTeam.WaterManagerOrNull?.SetResourcesUnlimited(IsActive, raiseEvent: true);
        if (battle.HasHiring)
            battle.CooldownManager.CooldownsEnabled = !IsActive;

        debugUnitActions ??= Object.Add(new DebugUnitActions { BattleCamera = BattleCamera, Panel = Panel });
        Rebuild();
    }
}
