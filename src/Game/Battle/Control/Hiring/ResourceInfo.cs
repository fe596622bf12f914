namespace Skelmoor;

public sealed partial class WaterManager
{
    /// <summary>One amount that people are paid with, and how much of it the bus can hold.</summary>
    public sealed class ResourceInfo(Resource type, int start, int maxValue)
    {
        int resource = Math.Min(start, maxValue);
        bool isResourceUnlimited;

        /// <summary>The amount has changed, by that difference.</summary>
        public event Action<int> ResourceChanged = delegate { };

        public Resource Type => type;
        public int MaxValue => maxValue;

        /// <summary>More than there is room for runs over.</summary>
        public int Resource
        {
            get => resource;
            set
            {
                int now = isResourceUnlimited ? maxValue : Math.Min(value, maxValue);
                int delta = now - resource;
                if (delta == 0)
                    return;
                resource = now;
                ResourceChanged(delta);
            }
        }

        /// <summary>For developers: it is always full.</summary>
        public bool IsResourceUnlimited
        {
            get => isResourceUnlimited;
            set
            {
                isResourceUnlimited = value;
                Resource = value ? maxValue : resource;
            }
        }

        public bool CanSpendResource(int value) => resource >= value;
    }
}
