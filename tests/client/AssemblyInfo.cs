using Xunit.Sdk;
using Xunit.v3;

// The client has one static game manager, so the tests can't run in parallel.
[assembly: Parallelization(Mode = ParallelMode.None)]
