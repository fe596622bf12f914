namespace Skelmoor;

/// <summary>Texts for a mission's name and difficulty.</summary>
static class MissionTexts
{
    public static TextV2 AddMissionName(
        this SceneObject parent, MissionInfo mission, TextAnchor anchor, float x, float y, float maxWidth, float size) =>
        parent.AddCaption(Texts.GetUpper("mission.id" + mission.Id), anchor, x, y, maxWidth, size);

    public static TextV2 AddComplexity(this SceneObject parent, MissionInfo mission, TextAnchor anchor, float x, float y)
    {
        var text = MissionComplexityText.Add(parent, anchor, x, y);
        text.InitForMission(mission);
        return text.ComplexityLabel;
    }
}
