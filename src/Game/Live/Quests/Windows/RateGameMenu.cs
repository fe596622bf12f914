namespace Skelmoor;

/// <summary>Asks for a rating. If closed without an answer, the question stays in the quest column.</summary>
public sealed class RateGameMenu : GiverMenu
{
    const string Keys = "gui.menu.rate.";
    const float Half = ColumnWidth / 2 - 16;

    protected override void Build(SceneObject content)
    {
        base.Build(content);
        Say("driver", Keys + "title", Texts.Get(Keys + "desc"));
        MakeRoomBelowWords(46);
        var game = RateGame.Instance;
        ButtonsPlace.AddGreenButton(Texts.Capitals(Keys + "rate"), TextAnchor.MiddleCenter,
            0, 0, ColumnWidth, ButtonHeight, 20).Clicked = Answer(game.RateYes);
        Paper.AddBlueButton(Texts.Capitals(Keys + "close"), TextAnchor.LowerLeft, 12, 12, Half, 34, 12).Clicked = Answer(game.RateLater);
        Paper.AddBlueButton(Texts.Capitals(Keys + "sendfeedback"),
            TextAnchor.LowerRight, -12, 12, Half, 34, 12).Clicked = Answer(game.RateNo);
    }

    Action Answer(Action answer) => answer + RaiseMenuClosed;
}
