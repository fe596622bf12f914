namespace Skelmoor;

/// <summary>How hard a mission is, in one coloured word.</summary>
public sealed class MissionComplexityText : Component
{
    public required TextV2 ComplexityLabel { get; init; }

    public static MissionComplexityText Add(SceneObject parent, TextAnchor side, float x, float y)
    {
        var label = parent.AddSentence("", side, x, y);
        return label.Object.Add(new MissionComplexityText { ComplexityLabel = label });
    }

    public void InitForMission(MissionInfo mission)
    {
        ComplexityLabel.Text = LocalizationManager.Instance.Get("quest.complexity.{0}", mission.MissionComplexity);
        ComplexityLabel.Color = Colors.MissionComplexitiesColors[mission.MissionComplexity];
    }
}
