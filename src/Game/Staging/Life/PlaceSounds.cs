namespace Skelmoor;

/// <summary>Plays the sounds of a battle's set: its version of the music, a quiet background, and occasional calls.</summary>
public sealed class PlaceSounds(int setId) : Component, IFrame
{
    /// <summary>Seconds between two calls.</summary>
    static readonly Spread rest = new(7, 18);

    /// <summary>The range of the calls' positions along the road.</summary>
    static readonly Spread reach = new(-500, 500);

    double nextCall;

    protected override void OnCreate()
    {
        AudioPlayer.Instance.Place = $"set{setId}";
        PutOffCall();
    }

    // Loads files, so this happens while a curtain still hides the battle.
    protected override void OnStart() => SoundManager.SurroundWith<SoundsPlace>(it => it.PlayBed(setId));

    protected override void OnDestroy()
    {
        AudioPlayer.Instance.Place = "";
        SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsPlace);
    }

    void PutOffCall() => nextCall = Clock.Scaled + rest.Any();

    public void OnFrame()
    {
        if (Clock.Scaled < nextCall)
            return;
        PutOffCall();
        SoundManager.TryPlayAt<SoundsPlace>(new Vector3(reach.Any(), 0, 0), static it => it.PlayCall());
    }
}
