using Xunit.Sdk;
using Xunit.v3;

// There is one window in a process, so the tests that open it take turns.
[assembly: Parallelization(Mode = ParallelMode.None)]
