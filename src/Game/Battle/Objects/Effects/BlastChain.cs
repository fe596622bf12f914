using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The end of something big: blasts one after another, in fixed steps, because the battle waits for the last of them.</summary>
public static class BlastChain
{
    public const float SecondsEach = 0.4f;

    /// <param name="places">from the owner's own place</param>
    /// <param name="onBlast">hears the number of each, from 0</param>
    public static IEnumerator<float> CoExplode(Component owner, Vector3[] places, Action<int, Vector3>? onBlast = null)
    {
        for (int i = 0; i < places.Length; i++)
        {
            var at = owner.Object.WorldPosition + places[i];
            GameController.Instance.BattleEffects.ShowBlast(at, -1);
            onBlast?.Invoke(i, at);
            yield return Timing.WaitForSeconds(SecondsEach);
        }
    }
}
