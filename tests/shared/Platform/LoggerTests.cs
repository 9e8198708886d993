/*
 * Checks which failures the network and service loggers report as errors and which they pass over
 * as lost connections. The class installs itself as the log printer and collects the errors, and
 * Failures states for each exception what the three ways of logging should do with it.
 */
using System.Net.Sockets;
using Shared.Platform.Logger;
using Shared.Platform.Network;
using Shared.Platform.Service;

namespace SharedTests.Platform;

public sealed class LoggerTests : ILogPrinter
{
    private readonly List<Exception?> _errors = [];

    void ILogPrinter.Info(string module, string message) { }
    void ILogPrinter.Error(Exception? exception) { lock (_errors) _errors.Add(exception); }

    /// <summary>
    /// For a disposed object the name decides: a connection keeps quiet about a Socket but logs
    /// "cat". The service logger looks inside an AggregateException, so the failed creation in it
    /// goes unlogged.
    /// </summary>
    public static TheoryData<Exception, bool, bool, bool> Failures => new()
    {
        // the failure, and whether a connection, a server and a service log it
        { new SocketException(), false, true, false },
        { new ObjectDisposedException(typeof(Socket).FullName), false, true, true },
        { new ObjectDisposedException("cat"), true, true, true },
        { new AggregateException(new ServiceException.FailedCreation()), true, true, false },
        { new ServiceException.UnavailableConnection(""), true, true, false },
        { new TimeoutException(), true, true, true },
    };

    [Theory, MemberData(nameof(Failures))]
    public void Lost_connections_are_not_logged_as_errors(Exception failure, bool connection, bool server, bool service)
    {
        Log.InstallPrinter(this);
        Assert.Equal((connection, server, service), (
            Prints(() => NetworkLogger.LogException<Connection>(failure)),
            Prints(() => NetworkLogger.LogException<Server>(failure)),
            Prints(() => ServiceLogger.LogException(failure))));

        bool Prints(Action log)
        {
            // The same exception object is logged three times in a row, so a leftover from the
            // call before would count as printed.
            lock (_errors) _errors.Clear();
            log();
            lock (_errors) return _errors.Contains(failure);        // Other tests log, too.
        }
    }
}
