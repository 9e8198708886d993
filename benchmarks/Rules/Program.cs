/*
 * Runs the command and board benchmarks as short jobs inside this process, with a ten-minute
 * limit.
 */
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using RulesBenchmarks;

BenchmarkRunner.Run([typeof(Commands), typeof(Boards)],
    DefaultConfig.Instance.AddJob(Job.ShortRun.WithToolchain(new InProcessEmitToolchain(TimeSpan.FromMinutes(10), logOutput: true))));
