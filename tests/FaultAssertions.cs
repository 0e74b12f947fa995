namespace Banners.Tests;

public static class FaultAssertions
{
    extension(Assert)
    {
        /// <summary>Fails with all that was found, one a line. Assert.Empty cuts each off before it names what is wrong.</summary>
        public static void NoFaults<T>(IEnumerable<T> found)
        {
            var all = found.ToList();
            Assert.True(all.Count == 0, string.Join('\n', all));
        }
    }
}
