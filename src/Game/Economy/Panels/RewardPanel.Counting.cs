/*
 * Runs one counter of the panel: it holds the target and the number on screen, and moves the
 * second towards the first. SetResourceTargetValue jumps straight to a number, Add changes the
 * target and lets Count tween from the number shown, and Appear fades the counter in and restarts
 * the count. All text goes through SetDisplayText, which reads TargetValue, so the target must be
 * set before the text.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

public sealed partial class RewardPanel
{
    /// <summary>One counter, with its target amount and the amount shown while counting.</summary>
    sealed class ResourceState(RewardPanel panel, RewardCounter view)
    {
        const float FadeSeconds = 0.2f;

        /// <summary>The maximum number of sounds while counting.</summary>
        const int MaxCountingSounds = 5;

        Tweener? tweenText;
        Tweener? tweenFade;

        /// <summary>Whether the picture has splashed since the panel was filled. It does so only once.</summary>
        bool animatorStarted;

        public RewardCounter View => view;
        /// <summary>
        /// Read only while text is being set, so a change shows at the next number. Reset leaves it
        /// as it is.
        /// </summary>
        public bool DisplayZero { get; set; }
        public int TargetValue { get; private set; }
        public int DisplayValue { get; private set; }

        public void Reset()
        {
            animatorStarted = false;
            SetResourceTargetValue(0);
        }

        /// <summary>Shows this number immediately, without counting.</summary>
        public void SetResourceTargetValue(int value)
        {
            TweenUtils.KillAndNull(ref tweenText);
            TweenUtils.KillAndNull(ref tweenFade);
            view.Reset();
            TargetValue = value;
            SetDisplayText(value);
        }

        public void Add(int amount)
        {
            TargetValue += amount;
            // A target back at 0, as after 5 and then -5, also ends a running fade and hides the
            // counter, unless DisplayZero is set.
            if (TargetValue == 0)
                SetResourceTargetValue(0);
            else
                Count();
        }

        /// <summary>Fades the counter in, and counts up from 1.</summary>
        public void Appear()
        {
            SetDisplayText(0);
            view.Group.Opacity = 0;
            tweenFade = view.Group.TweenOpacity(1, FadeSeconds);
            view.Pop();
            Timing.RunRoutine(CoPlayCountingSounds(Math.Min(TargetValue, MaxCountingSounds)), panel.Object);

            if (!animatorStarted)
                view.Splash?.Play(Math.Min(TargetValue, IconSplash.MaxPieces));

            animatorStarted = true;
            Count();
        }

        void Count()
        {
            TweenUtils.KillAndNull(ref tweenText);

            if (TargetValue <= 1)
            {
                SetDisplayText(TargetValue);
                return;
            }

            // An Add during a count starts from the number reached: 5 more for a target of 10,
            // while 7 is shown, counts from 7 to 15.
            int start = DisplayValue;
            tweenText = Tweener.FromTo(0, 1, Step, SingleNumberAnimationDuration).WithEase(Ease.OutCubic).LinkedTo(panel.Object);

            void Step(float progress)
            {
                // Subtracting in double can't overflow int, and gives the exact difference at
                // progress 1. From 4 to 10, progress 0.5 shows 4 + 3 = 7.
                double countedAmount = ((double)TargetValue - start) * progress;
                SetDisplayText(start + (int)Math.Round(countedAmount));
                view.Pulse(progress);
            }
        }

        void SetDisplayText(int amount)
        {
            // Never shows 0 while counting up.
            DisplayValue = amount == 0 && TargetValue != 0 ? 1 : amount;
            int lowestShown = DisplayZero ? 0 : 1;
            view.SetText(FxMoneyFormatter.FormatMoney(DisplayValue, panel.showPlusSign), isShown: DisplayValue >= lowestShown);
        }

        static IEnumerator<float> CoPlayCountingSounds(int soundCount)
        {
            for (int i = 0; i < soundCount; i++)
            {
                SoundManager.TryPlayOn<SoundsCommon>(it => it.PlayRewardMenuCounting());
                // Spreads the sounds over the 0.4 seconds of the count: a target of 3 plays three,
                // about 0.13 seconds apart, and 40 plays five, 0.08 apart.
                yield return Timing.WaitForSeconds(SingleNumberAnimationDuration / soundCount);
            }
        }
    }
}
