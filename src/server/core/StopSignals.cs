using System.Runtime.InteropServices;

namespace Banners.Server;

/// <summary>Turns Ctrl+C, a closed terminal and the system's shutdown into an orderly end, which leaves the save in one file.</summary>
public sealed class StopSignals : IDisposable
{
    private readonly List<PosixSignalRegistration> _registrations = [];
    private bool _asked;

    public StopSignals(Action stop)
    {
        foreach (var signal in (PosixSignal[])[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP])
            _registrations.Add(PosixSignalRegistration.Create(signal, context => Answer(context, stop)));
    }

    public void Dispose() => _registrations.ForEach(registration => registration.Dispose());

    /// <summary>A second signal ends a program that hangs.</summary>
    private void Answer(PosixSignalContext context, Action stop)
    {
        context.Cancel = !_asked;
        _asked = true;
        stop();
    }
}
