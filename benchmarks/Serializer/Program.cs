/*
 * Runs the serializer benchmarks inside this process, with 30 warm-up and 50 measured iterations,
 * and reports the median instead of the mean.
 */
using BenchmarkDotNet.Columns;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using SerializerBenchmarks;

BenchmarkRunner.Run<PlayerStates>(DefaultConfig.Instance
    .AddJob(Job.Default.WithWarmupCount(30).WithIterationCount(50).WithToolchain(new InProcessEmitToolchain(TimeSpan.FromMinutes(10), logOutput: true)))
    .AddColumn(StatisticColumn.Median)
    .HideColumns(StatisticColumn.Mean));
