namespace Skelmoor;

public sealed partial class WaterManager
{
    /// <summary>How much of one resource the player has, and how much of it the bus can hold.</summary>
    public sealed class ResourceInfo(Resource type, int start, int maxValue)
    {
        int resource = Math.Min(start, maxValue);
        bool isResourceUnlimited;

        /// <summary>Raised when the amount has changed, with the difference.</summary>
        public event Action<int> ResourceChanged = delegate { };

        public Resource Type => type;
        public int MaxValue => maxValue;

        /// <summary>The amount. Anything above the maximum is lost.</summary>
        public int Resource
        {
            get => resource;
            set
            {
                int newValue = isResourceUnlimited ? maxValue : Math.Min(value, maxValue);
                int delta = newValue - resource;
                if (delta == 0)
                    return;

                resource = newValue;
                ResourceChanged(delta);
            }
        }

        /// <summary>Keeps the resource full, for developers.</summary>
        public bool IsResourceUnlimited
        {
            get => isResourceUnlimited;
            set
            {
                isResourceUnlimited = value;
                if (value)
                    Resource = maxValue;
            }
        }

        public bool CanSpendResource(int value) => resource >= value;
    }
}
