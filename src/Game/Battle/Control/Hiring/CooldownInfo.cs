namespace Skelmoor;

public sealed partial class CooldownManager
{
    /// <summary>The cooldown of one card. Each boost can lengthen or shorten it by its own factor.</summary>
    public sealed class CooldownInfo
    {
        readonly Dictionary<object, float> multipliers = [];
        readonly CooldownManager owner;
        readonly double baseCoolDownTime;

        /// <summary>When the cooldown began, in fixed time.</summary>
        double lastCallTime;

        /// <summary>Length of the cooldown in seconds, with all factors.</summary>
        double cooldownTime;

        public event Action MultipliersChanged = delegate { };

        /// <summary>Raised when the cooldown restarts.</summary>
        public event Action LastCallTimeUpdated = delegate { };

        /// <summary>Whether the card is ready when the battle begins.</summary>
        public bool IsHeadStart { get; }
        public bool HasMultipliers => multipliers.Count > 0;

        /// <summary>What changes the length of the cooldown, such as a buff.</summary>
        public IEnumerable<object> MultipliersOwners => multipliers.Keys;
        public bool IsCooldownOver => Length <= ElapsedSeconds + Clock.Tolerance;
        public double SecondsLeft => Math.Max(0, Length - ElapsedSeconds);

        /// <summary>Progress of the cooldown, from 0 to 1.</summary>
        public float CooldownRatio => Length <= 0 ? 1 : (float)Math.Min(1, ElapsedSeconds / Length);

        double Length => owner.CooldownsEnabled ? cooldownTime : 0;
        double ElapsedSeconds => Clock.Fixed - lastCallTime;

        internal CooldownInfo(CooldownManager owner, double seconds, bool isHeadStart)
        {
            this.owner = owner;
            baseCoolDownTime = seconds;
            cooldownTime = seconds;
            // All cards are ready at first. In the campaign, InitCooldowns changes that.
            ForceCooldownEnd();
            IsHeadStart = isHeadStart;
        }

        public void ForceCooldownEnd() => lastCallTime = Clock.Fixed - cooldownTime;

        /// <summary>Restarts the cooldown.</summary>
        /// <param name="delta">when the cooldown begins, in seconds from now; negative if part of it has passed</param>
        public void UpdateLastCallTime(double delta)
        {
            lastCallTime = Clock.Fixed + delta;
            UpdateCooldownTime();
            LastCallTimeUpdated();
        }

        void UpdateCooldownTime()
        {
            cooldownTime = baseCoolDownTime;
            foreach (float multiplier in multipliers.Values)
                cooldownTime *= multiplier;
        }

        /// <summary>Changes the length of the cooldown, including a running one, which keeps its relative progress.</summary>
        public void ApplyCooldownMult(object sender, float mult)
        {
            if (multipliers.TryGetValue(sender, out float old) && old == mult)
                return;

            multipliers[sender] = mult;

            double oldCooldownTime = cooldownTime;
            UpdateCooldownTime();

            if (oldCooldownTime > 0)
            {
                double stretch = cooldownTime / oldCooldownTime;
                lastCallTime = Clock.Fixed - stretch * ElapsedSeconds;
            }

            MultipliersChanged();
        }

        /// <summary>Removes a boost, starting with the next cooldown. A running one keeps its length.</summary>
        public void RemoveCooldownMult(object sender)
        {
            multipliers.Remove(sender);
            MultipliersChanged();
        }
    }
}
