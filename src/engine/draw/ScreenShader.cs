using System.Text;
using Raylib_cs;
using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

/// <summary>Paints parts of the screen from the picture of a <see cref="Sheet"/>.</summary>
/// <param name="main">Sets "result" from "drawn". To fetch a point is far quicker in software than a filtered look at the same place.</param>
internal sealed unsafe class ScreenShader(string main)
{
    // One triangle that covers the whole screen.
    private const string VertexCode = """
        #version 330
        void main()
        {
            gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 0.0, 1.0);
        }
        """;

    private const string Head = """
        #version 330
        uniform sampler2D drawn;
        out vec4 result;

        """;

    private uint program,
        array;
    private int window;

    public void Draw(uint picture, List<Rectangle> parts)
    {
        if (window != SolidPass.Window)
            Create();
        Rlgl.EnableShader(program);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.EnableTexture(picture);
        Rlgl.EnableVertexArray(array);
        Rlgl.EnableScissorTest();
        foreach (var part in parts)
        {
            Rlgl.Scissor(part.X, part.Y, part.Width, part.Height);
            Rlgl.DrawVertexArray(0, 3);
        }
        Rlgl.DisableScissorTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
    }

    private void Create()
    {
        fixed (
            byte* vertex = Encoding.ASCII.GetBytes(VertexCode + "\0"),
                pixel = Encoding.ASCII.GetBytes(Head + main + "\0")
        )
            program = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)pixel);
        array = Rlgl.LoadVertexArray();
        window = SolidPass.Window;
    }
}
