using Xunit.Sdk;
using Xunit.v3;

// The client knows its one game manager by name, so the games that tests play take turns.
[assembly: Parallelization(Mode = ParallelMode.None)]
