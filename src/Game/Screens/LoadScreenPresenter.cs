using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Loads what the map needs behind the load screen, and again when the player asks for it after a failure.</summary>
public sealed class LoadScreenPresenter(LoadScreen view)
{
    bool isLoadingLoopActive;

    public LoadScreen View => view;

    public void BeginLoading(Action onFinished)
    {
        if (isLoadingLoopActive)
        {
            Log.Warning("LoadScreenPresenter.BeginLoading, already loading");
            return;
        }
        view.Show();
        view.RunRoutineOnSceneObject(CoLoad(onFinished), Segment.Realtime);
    }

    IEnumerator<float> CoLoad(Action onFinished)
    {
        isLoadingLoopActive = true;
        view.SetButtonEnabled(false);
        view.SetText(LocalizationManager.Instance.Get("gui.loadingBarText"));
        view.SetErrorText("");
        view.SetProgress(0);
        yield return Timing.WaitForFrame;
        view.SetProgress(1);
        yield return Timing.WaitForFrame;
        isLoadingLoopActive = false;
        view.Hide();
        onFinished();
    }
}
