namespace Skelmoor;

/// <summary>Asks for a rating. If closed without an answer, the question stays in the quest column.</summary>
public sealed class RateGameMenu : QuestGiverMenu
{
    const string KeyPrefix = "gui.menu.rate.";
    const float HalfWidth = ColumnWidth / 2 - 16;

    protected override void Build(SceneObject content)
    {
        base.Build(content);
        SetContent("driver", KeyPrefix + "title", Texts.Get(KeyPrefix + "desc"));
        ReserveSpaceBelowText(46);

        var game = RateGame.Instance;
        ButtonsArea.AddGreenButton(Texts.GetUpper(KeyPrefix + "rate"), TextAnchor.MiddleCenter,
            0, 0, ColumnWidth, ButtonHeight, size: 20).Clicked = ThenClose(game.RateYes);
        Paper.AddBlueButton(Texts.GetUpper(KeyPrefix + "close"),
            TextAnchor.LowerLeft, 12, 12, HalfWidth, 34, size: 12).Clicked = ThenClose(game.RateLater);
        Paper.AddBlueButton(Texts.GetUpper(KeyPrefix + "sendfeedback"),
            TextAnchor.LowerRight, -12, 12, HalfWidth, 34, size: 12).Clicked = ThenClose(game.RateNo);
    }

    /// <summary>Returns a handler that passes on the player's answer, and then closes the window.</summary>
    Action ThenClose(Action answer) => answer + RaiseMenuClosed;
}
