namespace Skelmoor;

public sealed partial class Shop
{
    public enum Box { Shop_Box1, LegBox, XmasBox, HWBox, Count }
}
