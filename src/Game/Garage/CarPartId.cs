namespace Skelmoor;

/// <summary>The parts of the bus. Each category ends with a marker, which isn't a part.</summary>
public enum CarPartId
{
    None = 0,
    Pipe1, Pipe2, Pipe3, Pipe4,
    PipeEnd = 100,
    Window1, Window2, Window3, Window4,
    WindowEnd = 200,
    Step1,
    StepEnd = 300,
    TopPipe1 = 501, TopPipe2,
    TopPipeEnd = 600,
    BusWheels1, BusWheels2, BusWheels3, BusWheels4, BusWheels5, BusWheels6,
    BusWheelsEnd = 700,
}

/// <summary>The categories of parts. The player sees windows as shields.</summary>
public enum CarPartCategory { None, Body, Pipe, Window, Step, TopPipe = 7, BusWheels }
