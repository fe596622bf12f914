namespace Skelmoor;

/// <summary>Gives a battle the sound of its county: the band that plays there, the wind and water, and whoever calls out of them.</summary>
public sealed class PlaceSounds(int setId) : Component, IFrame
{
    /// <summary>Seconds between two calls.</summary>
    static readonly Spread rest = new(7, 18);

    /// <summary>Units on the road's line, from where they come.</summary>
    static readonly Spread reach = new(-500, 500);

    double nextCall;

    protected override void OnCreate()
    {
        AudioPlayer.Instance.Place = $"set{setId}";
        PutOffCall();
    }

    /// <summary>Behind the curtain, which falls as the battle starts.</summary>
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
