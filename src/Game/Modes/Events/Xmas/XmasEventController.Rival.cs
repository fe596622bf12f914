using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The rival: requests his deck and places it on the road.</summary>
public sealed partial class XmasEventController
{
    const float SecondsBeforeRetry = 5;

    /// <summary>Seconds until the player is told that the game is waiting for a rival. Usually the response is faster.</summary>
    const float SecondsBeforeNotice = 0.5f;

    /// <summary>The rival's units. Null until the service has sent them; a test battle may have none.</summary>
    WEXmasDeck? enemy;
    MinivanBehaviour? enemyVan;
    bool isSubscribed;

    /// <summary>Whether the rival's van drives away, because he has lost the wave.</summary>
    bool isRivalLeaving;

    /// <summary>Whether the service didn't answer the last request for a rival.</summary>
    bool isOffline;

    /// <summary>The wave for which the next rival is requested.</summary>
    int rivalWave;

    /// <summary>For tools: returns the rival in a wave of a test battle. Waves count from 0.</summary>
    public static Func<int, WEXmasDeck>? GetTestRival { get; set; }

    static WeeklyEventManager Manager => WeeklyEventManager.Instance;

    void MeetFirstRival()
    {
        enemy = IsTestBattle ? GetTestRival?.Invoke(0) : Manager.LastReceivedXMasDeck;
        if (IsTestBattle)
            return;

        isSubscribed = true;
        Manager.CommunicationEvents.ReceiveXmasDeckSuccess += OnDeckReceived;
        Manager.CommunicationEvents.ReceiveXmasDeckFail += OnDeckFailed;
        OwnVan.Minivan.SetPVPNameplate(Manager.Communication.CurrentAttemptNickname ?? "", PVPManager.Instance.LastKnownRank);
    }

    public override void Dispose()
    {
        if (isSubscribed)
        {
            Manager.CommunicationEvents.ReceiveXmasDeckSuccess -= OnDeckReceived;
            Manager.CommunicationEvents.ReceiveXmasDeckFail -= OnDeckFailed;
        }

        base.Dispose();
    }

    /// <summary>Sends the player's deck, which other players will face in this wave.</summary>
    void SendDeck()
    {
        if (IsTestBattle)
            return;

        var deck = Waves.Cells.Cells.Where(it => !it.Unit.IsNone)
            .Select(it => new ServerUnit(it.Unit.CreatureType, it.Index, it.Unit.Skin));
        Manager.Communication.SendXmasDeck(new WEXmasDeck([.. deck], Waves.CurrentWave));
    }

    /// <summary>Requests the next rival. A lost wave is repeated against a rival from the next wave.</summary>
    void RequestRival()
    {
        rivalWave = Waves.CurrentWave + 1;
        enemy = IsTestBattle ? GetTestRival?.Invoke(rivalWave) : null;
        if (!IsTestBattle)
            Manager.Communication.ReceiveXmasDeck(rivalWave);
    }

    void OnDeckReceived(WEXmasDeck deck)
    {
        enemy = deck;
        isOffline = false;
    }

    void OnDeckFailed(bool isNetworkError)
    {
        if (!isNetworkError)
        {
            EndAttempt(XmasEndReason.CommunicationFail);
            return;
        }

        isOffline = true;
        WarningMessageManager.ShowMessage(Texts.Get("network.conn_error"), showTime: 0.5f);
        Timing.CallDelayed(SecondsBeforeRetry, () => Manager.Communication.ReceiveXmasDeck(rivalWave), cancelWith: Battle.Object);
    }

    IEnumerator<float> CoWaitForRival()
    {
        double noticeAt = Clock.Fixed + SecondsBeforeNotice;
        while (enemy == null && !IsTestBattle)
        {
            if (Clock.HasReached(noticeAt))
                overlay.Notice = Texts.Get(isOffline ? "weeklyEvent.xmas.lineDown" : "weeklyEvent.xmas.waiting");

            yield return Timing.WaitForFrame;
        }

        overlay.Notice = "";
    }

    void CreateEnemyVan()
    {
        if (enemyVan.Exists())
            enemyVan.Object.Destroy();

        var deck = enemy?.Deck ?? [];
        enemyVan = Battle.CreateEnemyMinivan(new CreatureUpgradesProvider.FromServerDeck(deck), deck.Select(it => it.CreatureType));
        enemyVan.InitHealth(Config.CarHealth, shield: 0);
        enemyVan.Minivan.SetPVPNameplate(enemy?.Nick ?? "", enemy?.PVPRank ?? 0);
        enemyVan.MoveFromBack(Waves.Parameters.UnitStepDuration);
        enemyVan.BaseDestroyed += SendRivalAway;
        isRivalLeaving = false;
    }

    void SendRivalAway()
    {
        if (isRivalLeaving)
            return;

        isRivalLeaving = true;
        enemyVan!.MoveBack(SecondsToDark);
        // Otherwise it would become a wreck on its way when the last wave is won.
        enemyVan.Minivan.WinEvent();
        // Otherwise people would chase it.
        Battle.UnitRegister.UnregisterUnit(enemyVan);

        // Otherwise the zombies that came to the van would walk on after it, and off the road.
        foreach (var zombie in Battle.NeutralTeam!.TeamUnits.OfType<ZombieBehaviour>())
            zombie.Targeter.FreeMoveDirectionX = -1;
    }

    /// <summary>Spawns the rival's units in mirrored positions, the zombies between the two sides, and the corpses.</summary>
    void SpawnEnemies()
    {
        foreach (var unit in enemy?.Deck ?? [])
        {
            var position = Waves.Parameters.GetUnitPositionForSpawn(unit.Position);
            Battle.RightTeam.Spawner.SpawnUnit(new Spawner.Options(unit.CreatureType, -position.X, position.Y, Spawner.Options.UnsetLevel));
        }

        var spawner = Battle.NeutralTeam!.Spawner;
        var standingZombies = CreateSpawnOptions(Wave.WaveStanding).Select(spawner.SpawnUnit).OfType<CommonUnitBehaviour>().ToList();
        ArrangeInRows(standingZombies);

        foreach (var options in CreateSpawnOptions(Wave.Wave))
            SpawnRisingCorpse(spawner, options);
    }

    static void ArrangeInRows(List<CommonUnitBehaviour> zombies)
    {
        int arrangedCount = 0;
        foreach (var places in GetRowPositions(zombies.Count))
        {
            var row = zombies.Skip(arrangedCount).Take(places.Length).OrderBy(it => it.XZ.X);
            foreach (var (zombie, place) in row.Zip(places))
                zombie.BattleUnit.VisualOffset = place - zombie.XZ;

            arrangedCount += places.Length;
        }
    }

    /// <summary>Adds a corpse that rises during the fight.</summary>
    void SpawnRisingCorpse(Spawner spawner, Spawner.Options options)
    {
        var spawnInfo = new Spawner.SpawnInfo { Options = options, Spawner = spawner };
        float secondsToRise = Battle.Dice.Range(Config.CorpseDelayMin, Config.CorpseDelayMax);
        Battle.CorpseManager.SpawnCorpse(
            spawnInfo, new Vector3(options.X, 0, options.Z), corpseScaleX: 1, secondsToRise, UnitRandomizer.Bonus.None,
            options.VisualType);
    }

    /// <summary>Places a wave's units between the two sides.</summary>
    static IEnumerable<Spawner.Options> CreateSpawnOptions(string wave)
    {
        const int zombiesPerRow = 3;
        var cards = Spawner.ParseDeckFromString(wave).Where(it => it.Type == DeckItem.ItemType.Creature).ToList();
        int rows = (cards.Count + zombiesPerRow - 1) / zombiesPerRow;
        return cards.Select((card, i) =>
        {
            int row = i / zombiesPerRow;
            // Every other row is offset by half a place.
            float place = i % zombiesPerRow + row % 2 / 2f;
            float x = float.Lerp(-Config.ZombieMaxX, Config.ZombieMaxX, place / (zombiesPerRow - 0.5f));
            return new Spawner.Options(card.CreatureType, x, GameController.RoadMaxZ * (row + 0.5f) / rows, card.Level);
        });
    }

    /// <summary>
    /// Returns where the standing zombies are displayed until they walk: in staggered rows over the whole depth of the road, so that no
    /// head is hidden.
    /// </summary>
    static IEnumerable<Vector2[]> GetRowPositions(int count)
    {
        int maxInRow = count <= 8 ? 3 : 4;
        var rowLengths = new List<int>();
        for (int remaining = count; remaining > 0; remaining -= rowLengths[^1])
        {
            bool isShortRow = rowLengths.Count % 2 == 1;
            rowLengths.Add(Math.Min(remaining, isShortRow ? maxInRow - 1 : maxInRow));
        }

        float spacingX = 2 * Config.ZombieMaxX / (maxInRow - 1);
        float spacingZ = GameController.RoadMaxZ / Math.Max(1, rowLengths.Count - 1);
        return rowLengths.Select(CreateRow);

        Vector2[] CreateRow(int length, int row)
        {
            float left = -spacingX * (length - 1) / 2;
            return [.. Enumerable.Range(0, length).Select(place => new Vector2(left + spacingX * place, spacingZ * row))];
        }
    }
}
