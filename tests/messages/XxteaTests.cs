/*
 * Checks that XXTEA returns each plaintext of 0 to 69 bytes with the right key and null with a
 * wrong one.
 */
using System.Text;
using Banners.Messages;

namespace Banners.Tests.Messages;

public class XxteaTests
{
    [Fact]
    public void Bytes_of_every_length_come_back_and_a_wrong_key_gives_nothing()
    {
        byte[] key = Encoding.UTF8.GetBytes("a key of words");
        for (int length = 0; length < 70; length++)
        {
            byte[] plain = [.. Enumerable.Range(0, length).Select(i => (byte)(i * 37))];
            byte[] cipher = Xxtea.Encrypt(plain, key);
            Assert.Equal(plain, Xxtea.Decrypt(cipher, key));
            // Empty input is checked with the right key only.
            if (length > 0)
                Assert.Null(Xxtea.Decrypt(cipher, "another"u8));
        }
    }
}
