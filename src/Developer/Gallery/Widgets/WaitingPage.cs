namespace Skelmoor.Debugging;

/// <summary>The crowds at a set's missions, as shown after a defeat and before the fight.</summary>
sealed class WaitingPage(int set) : WidgetPage
{
    const int SetCount = 8;
    const float RowHeight = 52, AfterDefeatWidth = 134, BeforeFightWidth = 212;

    public static IEnumerable<NamedPage> Pages => CreatePages("waiting", Enumerable.Range(1, SetCount), set => new WaitingPage(set));

    protected override void AddWidgets()
    {
        LoadConfig();

        var missions = MissionsStorage.Instance.Missions.Values
            .Where(it => it.SetId == set && MissionEnemies.From(it).Kinds.Count > 0).OrderBy(it => it.Id).ToList();
        var table = Sheet.AddRect("table", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        table.Scale = new Vector2(0.85f);

        int lastRow = (missions.Count - 1) / 2;
        foreach (var (i, mission) in missions.Index())
        {
            int row = i / 2;
            float x = i % 2 == 0 ? -183 : 183;
            float y = (lastRow / 2f - row) * RowHeight;
            AddCrowd(table, mission, x - BeforeFightWidth / 2 - 3, y, AfterDefeatWidth, 37);
            AddCrowd(table, mission, x + AfterDefeatWidth / 2 + 3, y, BeforeFightWidth, 41);
        }
    }

    static void AddCrowd(SceneObject table, MissionInfo mission, float x, float y, float width, float height)
    {
        var tray = table.AddSunkenPanel(TextAnchor.MiddleCenter, x, y, width, height);
        tray.AddRect("crowd", TextAnchor.MiddleCenter, 0, 0, width, height).Object.Add<EnemyPreview>().Show(mission);
    }
}
