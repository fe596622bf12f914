namespace Skelmoor.Debugging;

/// <summary>Asks which of the test players to use.</summary>
sealed class DebugMenuPlayers : WindowMenu
{
    const float Width = 300, RowHeight = 34;

    SceneObject window = null!, list = null!;
    Action<int>? onPlayerIndexSelected;

    protected override void Build(SceneObject content)
    {
        window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, Width, 0);
        list = window.AddStretched("players").Object;
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    /// <param name="onPlayerIndexSelected">called once, with -1 if the window is closed</param>
    public void Init(IReadOnlyList<string> playersDescriptions, Action<int> onPlayerIndexSelected)
    {
        this.onPlayerIndexSelected = onPlayerIndexSelected;
        list.DestroyChildren();
        window.Rect.SizeDelta = new Vector2(Width, playersDescriptions.Count * RowHeight + 20);

        foreach (var (i, description) in playersDescriptions.Index())
        {
            float y = -10 - i * RowHeight;
            list.AddBlueButton(description, TextAnchor.UpperCenter, 0, y, Width - 24, RowHeight - 4, size: 10).Clicked = () =>
            {
                NotifySelected(i);
                RaiseMenuClosed(warnIfAlreadyClosed: false);
            };
        }
    }

    void NotifySelected(int index)
    {
        var callback = onPlayerIndexSelected;
        onPlayerIndexSelected = null;
        callback?.Invoke(index);
    }

    public override void Hide()
    {
        NotifySelected(-1);
        base.Hide();
    }
}
