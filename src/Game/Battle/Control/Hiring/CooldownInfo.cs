namespace Skelmoor;

public sealed partial class CooldownManager
{
    /// <summary>The rest of one card. Boosts stretch or shorten it, each by a factor of its own.</summary>
    public sealed class CooldownInfo
    {
        readonly Dictionary<object, float> multipliers = [];
        readonly CooldownManager owner;
        readonly double baseCoolDownTime;
        double lastCallTime;
        double cooldownTime;

        public event Action MultipliersChanged = delegate { };
        public event Action LastCallTimeUpdated = delegate { };

        /// <summary>Ready when the battle begins.</summary>
        public bool IsHeadStart { get; }
        public bool HasMultipliers => multipliers.Count > 0;
        public IEnumerable<object> MultipliersOwners => multipliers.Keys;
        public bool IsCooldownOver => Length <= Clock.Fixed - lastCallTime + Clock.Rounding;
        public double SecondsLeft => Math.Max(0, Length - (Clock.Fixed - lastCallTime));
        public float CooldownRatio => Length <= 0 ? 1 : (float)Math.Min(1, (Clock.Fixed - lastCallTime) / Length);

        double Length => owner.CooldownsEnabled ? cooldownTime : 0;

        internal CooldownInfo(CooldownManager owner, double seconds, bool isHeadStart)
        {
            this.owner = owner;
            baseCoolDownTime = cooldownTime = seconds;
            ForceCooldownEnd();
            IsHeadStart = isHeadStart;
        }

        public void ForceCooldownEnd() => lastCallTime = Clock.Fixed - cooldownTime;

        public void UpdateLastCallTime(double delta)
        {
            lastCallTime = Clock.Fixed + delta;
            UpdateCooldownTime();
            LastCallTimeUpdated();
        }

        void UpdateCooldownTime() => cooldownTime = multipliers.Values.Aggregate(baseCoolDownTime, static (time, mult) => time * mult);

        /// <summary>What has passed of the rest stays the same share of it.</summary>
        public void ApplyCooldownMult(object sender, float mult)
        {
            if (multipliers.TryGetValue(sender, out float old) && old == mult)
                return;
            multipliers[sender] = mult;
            double before = cooldownTime;
            UpdateCooldownTime();
            if (before > 0)
                lastCallTime = Clock.Fixed - cooldownTime / before * (Clock.Fixed - lastCallTime);
            MultipliersChanged();
        }

        /// <summary>The rest that runs keeps its length; the next has the usual one.</summary>
        public void RemoveCooldownMult(object sender)
        {
            multipliers.Remove(sender);
            MultipliersChanged();
        }
    }
}
