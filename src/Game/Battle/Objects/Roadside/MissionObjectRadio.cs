using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A radio that was left on. It reads its lines one after the other, rests, and begins again.</summary>
public sealed class MissionObjectRadio : SimpleMissionObject
{
    const UnitReplics.ReplicType Lines = UnitReplics.ReplicType.Radio;
    const float RestSeconds = 10, SecondsBetweenLines = 0.2f;

    static readonly Vector3 balloonTip = new(0, 50, -0.01f);

    Animator animator = null!;

    public override void InitGame(MissionInfo.MissionObject record)
    {
        base.InitGame(record);
        animator = ThingBody.AddTo(Object, "radio");
        animator.Play(ClipData.HashIdle);
        this.RunRoutineOnSceneObject(CoBroadcast());
    }

    IEnumerator<float> CoBroadcast()
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(RestSeconds);
            for (int line = 0; line < UnitReplics.Instance.Infos[Lines].Count && FxBalloon.CanSpawnBalloon(ignoreCooldown: true); line++)
            {
                FxBalloon.Spawn(animator.Object.Parent!, balloonTip, UnitReplics.Instance.GetReplic(Lines, line), Lines);
                animator.Play(ClipData.HashSpecial);
                yield return Timing.WaitForSeconds(FxBalloon.BalloonFullLifeTimeSec + SecondsBetweenLines);
            }
            animator.Play(ClipData.HashIdle);
        }
    }
}
