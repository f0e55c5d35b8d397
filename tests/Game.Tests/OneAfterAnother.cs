using Xunit.Sdk;
using Xunit.v3;

// A process runs one game at a time.
[assembly: Parallelization(Mode = ParallelMode.None)]

// A failed test shows the seed that its runs printed.
[assembly: CaptureConsole]
