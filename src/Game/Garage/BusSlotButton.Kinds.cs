namespace Skelmoor;

public sealed partial class BusSlotButton
{
    /// <summary>What a slot of the bus accepts.</summary>
    public enum ButtonType { None, Paint, Shield, Step, Tube, Wheel, TopPipe }
}
